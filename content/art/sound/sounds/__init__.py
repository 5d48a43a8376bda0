from . import ghosts, interface, music, night, people, steps, town  # noqa: F401
from .book import BOOK, FAMILIES  # noqa: F401
