"""The hero in red crab shell, with the shapes of the plate armour."""
import man_plate
from man_plate import FACE, FRAME, build  # noqa: F401

COLOURS = {**man_plate.COLOURS, 'steel': '#d8603c', 'steel2': '#9c3a2c', 'gold': '#f4dcae', 'padding': '#2f4a5c', 'tunic': '#2f7f8c', 'tunic2': '#235f6c',
           'scarf': '#2f7f8c'}
