"""The heroine in red crab shell, with the shapes of the plate armour."""
import woman_plate
from woman_plate import FACE, FRAME, build  # noqa: F401

COLOURS = {**woman_plate.COLOURS, 'coat': '#d8603c', 'coat2': '#9c3a2c', 'gold': '#f4dcae', 'padding': '#2f4a5c', 'tunic': '#2f7f8c', 'tunic2': '#235f6c',
           'sash': '#2f7f8c'}
