"""Paints the picture of a figure: half a face, and a gradient for each colour."""
import struct
import zlib

import numpy as np

SIZE = 256
FACE = (128, 192)  # pixels of the half face, at the top left


def rgb(text):
    return np.array([int(text[i:i + 2], 16) for i in (1, 3, 5)]) / 255


def gradient(colour, shade):
    """A colour in the light (1) or in the shade (0). Shade is cooler, light is warmer."""
    dark = colour * 0.42 * np.array([0.92, 0.88, 1.12]) + np.array([0.02, 0.01, 0.05])
    light = 1 - (1 - colour) * np.array([0.66, 0.70, 0.80])
    s = np.asarray(shade, float)[..., None]
    return np.where(s < 0.55, dark + (colour - dark) * (s / 0.55) ** 0.85, colour + (light - colour) * ((s - 0.55) / 0.45))


class Picture:
    """Colour gradients have names. `uv` finds a shade on one of them, `face_uv` a point of the face."""

    def __init__(self, colours, face):
        self.pixels = np.zeros((SIZE, SIZE, 3))
        places = [(240 - 16 * i, 0, 128) for i in range(8)] + [(240 - 16 * i, 128, 128) for i in range(8)] \
            + [(112 - 16 * i, FACE[1], 64) for i in range(8)]
        self.places = dict(zip(colours, places))
        if len(colours) > len(places):
            raise ValueError('more colours than the picture has room for')
        for name, text in colours.items():
            x, y, high = self.places[name]
            shade = 1 - (np.arange(high) - 3) / (high - 7)
            self.pixels[y:y + high, x:x + 16] = gradient(rgb(text), np.clip(shade, 0, 1))[:, None]
        self.face = face
        if face:
            self.pixels[:FACE[1], :FACE[0]] = face.paint(FACE, rgb(colours['skin']))

    def uv(self, name, shade):
        x, y, high = self.places[name]
        return (x + 8) / SIZE, (y + 3.5 + (1 - min(1, max(0, shade))) * (high - 7)) / SIZE

    def face_uv(self, point):
        u, v = self.face.place(point)
        return (1 + min(1, max(0, u)) * (FACE[0] - 3)) / SIZE, (1 + min(1, max(0, v)) * (FACE[1] - 3)) / SIZE

    def png(self):
        rows = (np.clip(self.pixels, 0, 1) * 255 + 0.5).astype(np.uint8)
        raw = b''.join(b'\0' + row.tobytes() for row in rows)

        def chunk(kind, data):
            return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
        return b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', SIZE, SIZE, 8, 2, 0, 0, 0)) \
            + chunk(b'IDAT', zlib.compress(raw, 9)) + chunk(b'IEND', b'')


class Face:
    """Half a face from the front, in metres from its middle line and from the chin. `scale` is for larger heads."""

    def __init__(self, chin, scale=1.0, high=0.38, wide=0.17, iris='#4a86b8', brow='#4a2c1c', lips='#b8574a', woman=False):
        self.chin, self.scale, self.high, self.wide = chin, scale, high, wide
        self.iris, self.brow, self.lips, self.woman = rgb(iris), rgb(brow), rgb(lips), woman

    def place(self, p):
        return abs(p[0]) / self.scale / self.wide, 1 - ((p[1] - self.chin) / self.scale + 0.015) / self.high

    def paint(self, size, skin):
        fine = 4
        w, h = size[0] * fine, size[1] * fine
        x = ((np.arange(w) + 0.5) / w * self.wide)[None, :].repeat(h, 0)
        y = ((1 - (np.arange(h) + 0.5) / h) * self.high - 0.015)[:, None].repeat(w, 1)
        shade = 0.60 + 0.12 * np.clip((y - 0.05) / 0.2, 0, 1) - 0.10 * np.clip((0.03 - y) / 0.03, 0, 1)
        image = gradient(skin, shade)

        def lay(colour, cover):
            cover = np.clip(cover, 0, 1)[..., None]
            image[:] = image * (1 - cover) + np.asarray(colour) * cover

        def soft(cx, cy, rx, ry):
            return np.exp(-(((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2))
        woman = self.woman
        blush, hollow = skin * np.array([1.0, 0.62, 0.56]), gradient(skin, 0.32)
        lay(blush, (0.42 if woman else 0.22) * soft(0.088, 0.095, 0.034, 0.020))
        lay(blush, 0.30 * soft(0.0, 0.102, 0.018, 0.012))
        lay(hollow, 0.45 * soft(0.055, 0.178 if woman else 0.172, 0.040, 0.013))   # under the brow
        lay(hollow, 0.50 * soft(0.006, 0.088, 0.016, 0.006))                       # under the nose
        lay(hollow, 0.25 * soft(0.0, 0.036, 0.022, 0.006))                         # under the lip
        # The eye: white between two lids, iris, lashes.
        ex, ey = 0.066, 0.145
        rx, top, low = (0.034, 0.027, 0.017) if woman else (0.033, 0.021, 0.014)
        t = (x - ex) / rx
        bow = np.sqrt(np.clip(1 - t * t, 0, 1))
        tilt = 0.10 * (x - ex) if woman else 0.05 * (x - ex)
        upper, lower = ey + top * bow ** 0.9 + tilt, ey - low * bow ** 0.8 + tilt
        inside = (np.abs(t) < 1) & (y < upper) & (y > lower)
        white = 0.97 - 0.30 * np.clip((y - ey) / top, 0, 1)
        lay(white[..., None] * np.array([0.98, 0.97, 1.0]), inside)
        ix, iy, ir = ex - 0.003, ey + 0.001, 0.0205 if woman else 0.0175
        far = np.hypot(x - ix, (y - iy) * 0.92)
        glow = np.clip((iy - y) / ir * 0.55 + 0.45, 0, 1)[..., None]
        lay(self.iris * 0.42 * (1 - glow) + np.clip(self.iris * 1.35, 0, 1) * glow, inside & (far < ir))
        lay(self.iris * 0.22, inside & (far < ir) & (far > ir * 0.86))
        lay((0.05, 0.04, 0.08), inside & (far < ir * 0.46))
        lay((1, 1, 1), np.hypot(x - ix + 0.007, y - iy - 0.008) < 0.0048)
        lay((1, 1, 1), 0.6 * (np.hypot(x - ix - 0.007, y - iy + 0.008) < 0.0028))
        lash = np.array([0.13, 0.07, 0.08])
        thick = (0.0062 if woman else 0.0042) * (0.7 + 0.6 * np.clip(t * 0.5 + 0.5, 0, 1))
        lay(lash, (np.abs(t) < 1.04) & (y > upper - 0.001) & (y < upper + thick))
        if woman:
            wing = ey + tilt + 0.004 + (x - ex - rx) * 1.1
            lay(lash, (x > ex + rx * 0.80) & (x < ex + rx * 1.30) & (np.abs(y - wing) < 0.0036 * (1.35 - (x - ex) / rx) / 0.5))
        lay(hollow * 0.75, 0.6 * ((np.abs(t) < 0.9) & (y < lower) & (y > lower - 0.0022)))
        # Eyebrow: it gets thinner outward.
        b = np.clip((x - 0.026) / (0.078 if woman else 0.084), 0, 1)
        line = 0.183 + (0.012 if woman else 0.006) * np.sin(b * 2.4) - 0.002 * b + (0.004 if woman else 0)
        thick = (0.0042 if woman else 0.0075) * (1 - b) ** 0.45
        lay(self.brow, ((b > 0) & (b < 1) & (np.abs(y - line) < thick)) * 0.95)
        # Mouth: a slight smile, with coloured lips.
        m = x / (0.026 if woman else 0.031)
        corner = (0.0505 + 0.0085 * m ** 2) if woman else (0.052 + 0.0065 * m ** 2)
        if woman:
            lay(self.lips, 0.85 * ((m < 1) & (np.abs(y - corner + 0.001) < 0.0078 * np.sqrt(np.clip(1 - m * m, 0, 1)))))
            lay(np.clip(self.lips * 1.5, 0, 1), 0.4 * soft(0.0, 0.048, 0.009, 0.0022))
        else:
            lay(self.lips, 0.35 * ((m < 0.8) & (y < corner) & (y > corner - 0.008 * np.sqrt(np.clip(1 - m * m, 0, 1)))))
        lay(self.lips * 0.38, (m < 1.04) & (np.abs(y - corner) < 0.0017 + 0.0006 * m))
        return image.reshape(size[1], fine, size[0], fine, 3).mean(axis=(1, 3))
