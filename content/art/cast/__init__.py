"""The cast: one file a character family."""
