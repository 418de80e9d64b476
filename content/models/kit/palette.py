"""The picture with the colours of all models: 128 gradients, each from shadow (below) to light (above).

Run it to paint palette.png again. Add new gradients only at the end, because models store places in the picture, not names."""
import os
import struct
import zlib

SIZE, COLUMNS, ROWS = 256, 16, 8
PICTURE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "palette.png")
SLIM = PICTURE.replace(".png", "_slim.png")   # the same picture with a quarter of the width, for model files that contain it

# Each gradient: colours from deep shadow to full light. Shadows tend to violet, lights to yellow.
RAMPS = {
    # fur, skin and bone
    "boar": ("#2a1a26", "#54303a", "#8a4f3a", "#bd7c48", "#e2ad6b"),
    "boar mane": ("#1d1420", "#3a2029", "#6b2f2a", "#a5502f", "#d98a48"),
    "boar belly": ("#33212b", "#64443f", "#97705a", "#c4a07c", "#e4caa2"),
    "snout": ("#4a2733", "#8a4d50", "#c27a70", "#e5a893", "#f8d2b8"),
    "ivory": ("#6b5258", "#a98f7d", "#d9c49c", "#f2e6c2", "#fffae6"),
    "hoof": ("#15111a", "#29212b", "#43363b", "#62504c", "#8a7565"),
    "amber": ("#6b1f12", "#c24a12", "#f58a1c", "#ffc845", "#fff2a0"),
    "wolf": ("#1e2036", "#3c425c", "#667088", "#98a2b0", "#cdd2d2"),
    "wolf pale": ("#4a4a60", "#7f8290", "#b3b4b4", "#dcd9cc", "#f8f3e2"),
    "skin": ("#6a3340", "#a8604e", "#d99370", "#f2bd92", "#ffe0b8"),
    "skin weathered": ("#582f38", "#935646", "#c28262", "#e0aa82", "#f6d0a6"),
    "blush": ("#7a2f3c", "#b85750", "#e08468", "#f6ab8a", "#ffd0b0"),
    "hair white": ("#6b6a80", "#a3a3ad", "#d0cfcb", "#efece0", "#fffdf4"),
    "hair chestnut": ("#2b1420", "#55252a", "#86402c", "#b96a3a", "#e0a05c"),
    "bone": ("#4b4050", "#86776f", "#bcab8e", "#e2d5b2", "#fbf4d8"),
    "black": ("#08070c", "#100e16", "#1a1722", "#282431", "#3b3646"),
    # cloth, leather and metal
    "moss robe": ("#1a2a2c", "#2f4a3c", "#507048", "#7f9a58", "#b4c77c"),
    "moss trim": ("#5a3a1c", "#93662a", "#c9983f", "#ecc765", "#fff0a8"),
    "linen": ("#6a5a66", "#a39286", "#d2c3a6", "#efe4c8", "#fffaea"),
    "wine cloth": ("#2c1028", "#5a1d38", "#8f3040", "#c25550", "#e88e70"),
    "teal cloth": ("#0f2436", "#1b4456", "#2f7074", "#569c90", "#94cbb0"),
    "gold": ("#5a2f12", "#99601a", "#d6982c", "#fbcf55", "#fff4b4"),
    "leather": ("#24141a", "#4a2a26", "#77462e", "#a56c42", "#d2a06a"),
    "rope": ("#4a3430", "#7d5f48", "#ae8f62", "#d6bc88", "#f2e2b6"),
    "iron": ("#1b1e2c", "#383f50", "#626c7a", "#96a0a6", "#d2d8d2"),
    "rust": ("#2a161c", "#553028", "#875034", "#b57e54", "#d8b088"),
    "blue cloth": ("#141a3c", "#24356a", "#3d5c96", "#6a8fbe", "#a8c8e0"),
    "ember": ("#5a0f10", "#b52a10", "#f2661a", "#ffb040", "#fff0a0"),
    "rune": ("#0a3a52", "#10718a", "#28b4b8", "#78ecd6", "#e0fff0"),
    "slime": ("#0c4a4a", "#1a8060", "#44b862", "#90e06c", "#e0ffa0"),
    "slime core": ("#16304e", "#1c5a6a", "#2f8e82", "#5cc49a", "#a8f0c0"),
    "chitin": ("#120e22", "#2a1c3c", "#4a2c54", "#784868", "#b07a88"),
    # plants
    "grass": ("#1e3a34", "#35603a", "#5f8c3f", "#98b850", "#d8e07a"),
    "oak leaf": ("#163032", "#26533a", "#4a7e3c", "#86ac46", "#d0d66a"),
    "gold leaf": ("#4a2a22", "#8a5226", "#c98a2e", "#f0bc4a", "#fff09a"),
    "pine": ("#0f2432", "#1a4242", "#2e6650", "#578e5c", "#9cbc74"),
    "birch leaf": ("#2a4430", "#4c7438", "#7fa644", "#b8cc5c", "#f0f09c"),
    "bark": ("#22161e", "#46302e", "#6f4e3e", "#9b7654", "#c8a47a"),
    "birch bark": ("#4e4a58", "#8c8684", "#c4bcac", "#ebe4d0", "#fffcee"),
    "moss": ("#1f3428", "#35522e", "#567838", "#7c9a44", "#a8b85c"),
    "fern": ("#12302c", "#235438", "#428040", "#7aae50", "#bedc80"),
    "reed": ("#2e3a2a", "#586a38", "#8a9a4a", "#bcc06a", "#ecea9c"),
    "petal red": ("#6a1028", "#b32a34", "#e85a44", "#ff9068", "#ffd0a0"),
    "petal white": ("#7a7890", "#b4b2bc", "#e0dedc", "#f8f6ec", "#ffffff"),
    "petal violet": ("#34206a", "#5c3ea0", "#8c6cd0", "#bc9cee", "#ead0ff"),
    "petal yellow": ("#8a4a0e", "#cc8618", "#f8c02c", "#ffe468", "#fffac0"),
    "mushroom": ("#5a1422", "#a02c2c", "#d95a3c", "#f48c5c", "#ffc898"),
    "hay": ("#5a3a20", "#94682e", "#c89a44", "#eccb6c", "#fff2ac"),
    # stone, timber and roofs
    "rock": ("#2c2a40", "#504e62", "#7c7a84", "#aaa69e", "#dcd4be"),
    "sandstone": ("#4a3440", "#806052", "#b3906c", "#dcbd8e", "#f8e6bc"),
    "cobble": ("#34303e", "#5c5560", "#8a8078", "#b4a890", "#dcd2b2"),
    "plaster": ("#6a5560", "#a58e84", "#d6c2a6", "#f2e4c6", "#fffae4"),
    "timber": ("#1e1218", "#3e2624", "#654030", "#906244", "#bc9064"),
    "plank": ("#3a2424", "#684634", "#986c48", "#c49866", "#e8c892"),
    "roof red": ("#30141e", "#642a2c", "#9c4434", "#cc6c46", "#f0a070"),
    "roof slate": ("#181c30", "#303a54", "#526078", "#808e9c", "#b8c2c0"),
    "thatch": ("#3c2826", "#705038", "#a67e4a", "#d2ae68", "#f4dc9c"),
    "window": ("#8a4a18", "#d08428", "#fcbc44", "#ffe07c", "#fffad0"),
    "door": ("#12262c", "#20464a", "#386c66", "#60968a", "#9cc8b0"),
    "soil": ("#2a1a1e", "#4e3430", "#785444", "#a47c5c", "#ccaa80"),
    "cave": ("#14142a", "#2a2a46", "#484864", "#706e84", "#a4a0a8"),
    "crystal": ("#2a1668", "#4a34b0", "#7c6cec", "#b4b0ff", "#f0f0ff"),
    "far hill": ("#4a6470", "#6a8a84", "#8ca890", "#b4c49c", "#dcdcb0"),
    "water": ("#12404e", "#1e6670", "#3c9490", "#78c0ac", "#c8ecd0"),
    "canvas red": ("#5a1a24", "#9c3430", "#d45a40", "#f48c62", "#ffc49a"),
    "canvas cream": ("#7a6060", "#b49a82", "#e0caa2", "#f8ecc8", "#fffdf0"),
    "canvas blue": ("#1a2a50", "#2c4c80", "#4c7cae", "#80acd0", "#c0dcec"),
    "fruit green": ("#1e4420", "#3c7828", "#74ac34", "#b4d858", "#f0f8a0"),
    "boar scar": ("#4e2430", "#8a4440", "#bc6c58", "#dc9a7c", "#f4c8a4"),
    "golem": ("#242038", "#48425c", "#74687a", "#a89890", "#dccdb0"),
    # things from the lake
    "flame": ("#0a2a8a", "#1c6ae0", "#4fb4ff", "#b0e8ff", "#ffffff"),
    "dawn": ("#a04a14", "#e88a24", "#ffc044", "#ffe894", "#ffffff"),
    "slime blue": ("#0c2a5a", "#1a5aa0", "#3c96d8", "#86d0f4", "#dcf8ff"),
    "slime blue core": ("#0a1a4a", "#16406e", "#2c74a8", "#5cb0d0", "#a8e4f0"),
    "clay": ("#3a2428", "#6e4a3e", "#a67858", "#d2a880", "#f0d8b4"),
    "clay core": ("#1c1420", "#3a2a34", "#5c4448", "#846658", "#b09078"),
    "crab": ("#4a1420", "#8e2c2a", "#cc5634", "#f08c50", "#ffc890"),
    "crab blue": ("#14304a", "#24587c", "#3f8cae", "#78bed0", "#c4ecec"),
    "mint": ("#0e3c3a", "#1c6a58", "#36a07c", "#7cd0a4", "#d0f8d4"),
}


def place(ramp, shade, tint=0.5):
    """The place of a colour in the picture: shade from 0 (dark) to 1 (light), tint from 0 (cool) to 1 (warm)."""
    index = _INDEX[ramp]
    column, row = index % COLUMNS, index // COLUMNS
    u = (column + 0.25 + 0.5 * min(1, max(0, tint))) / COLUMNS
    v = (row + 0.1 + 0.8 * min(1, max(0, shade))) / ROWS
    return u, v


def paint():
    """The rows of the picture, from the top, as bytes."""
    width, height = SIZE // COLUMNS, SIZE // ROWS
    ramps = [[tuple(int(stop[i:i + 2], 16) for i in (1, 3, 5)) for stop in stops] for stops in RAMPS.values()]
    rows = []
    for y in range(SIZE - 1, -1, -1):
        row = bytearray()
        for x in range(SIZE):
            index = x // width + y // height * COLUMNS
            stops = ramps[index] if index < len(ramps) else ramps[-1]
            shade = min(1, max(0, ((y % height + 0.5) / height - 0.1) / 0.8)) * (len(stops) - 1)
            low = min(int(shade), len(stops) - 2)
            warm = (x % width + 0.5) / width - 0.5
            for channel, drift in enumerate((0.16, 0.09, -0.06)):
                value = stops[low][channel] + (stops[low + 1][channel] - stops[low][channel]) * (shade - low)
                row.append(min(255, max(0, round(value * (1 + drift * warm)))))
        rows.append(bytes(row))
    return rows


def write_png(path, rows, channels=3):
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    head = struct.pack(">IIBBBBB", len(rows[0]) // channels, len(rows), 8, {1: 0, 3: 2, 4: 6}[channels], 0, 0, 0)
    # Each row is stored as the difference to the one above, which makes gradients ten times smaller.
    above, data = bytes(len(rows[0])), b""
    for row in rows:
        data += b"\2" + bytes((a - b) & 255 for a, b in zip(row, above))
        above = row
    data = zlib.compress(data, 9)
    with open(path, "wb") as file:
        file.write(b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", head) + chunk(b"IDAT", data) + chunk(b"IEND", b""))


_INDEX = {name: index for index, name in enumerate(RAMPS)}

if __name__ == "__main__":
    rows = paint()
    write_png(PICTURE, rows)
    write_png(SLIM, [b"".join(row[x:x + 3] for x in range(6, len(row), 12)) for row in rows])
