from . import ghosts, guide, interface, music, night, occasions, people, steps, town  # noqa: F401
from .book import BOOK, FAMILIES  # noqa: F401
