"""Those who stand in the pictures of the town."""
import math

import numpy as np

import kit

# The lantern seller who waits for a wedding that never came: red veil, a pale light in her hand, no feet.
BRIDE = '''
<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 400 640">
<defs>
 <linearGradient id="robe" x1="0" y1="0" x2="0" y2="1">
  <stop offset="0" stop-color="#A8302A"/><stop offset=".4" stop-color="#8A2320"/>
  <stop offset=".78" stop-color="#571A1D" stop-opacity=".95"/><stop offset="1" stop-color="#3A2430" stop-opacity="0"/></linearGradient>
 <linearGradient id="veil" x1="0" y1="0" x2="1" y2=".9">
  <stop offset="0" stop-color="#DC5546"/><stop offset=".55" stop-color="#B0352B"/><stop offset="1" stop-color="#741E1D"/></linearGradient>
 <linearGradient id="hair" x1="0" y1="0" x2="1" y2="1">
  <stop offset="0" stop-color="#0B0E13"/><stop offset=".7" stop-color="#10151C"/><stop offset="1" stop-color="#10151C" stop-opacity="0"/></linearGradient>
 <linearGradient id="sash" x1="0" y1="0" x2="1" y2="0">
  <stop offset="0" stop-color="#C8463A"/><stop offset="1" stop-color="#C8463A" stop-opacity="0"/></linearGradient>
 <radialGradient id="lamp"><stop offset="0" stop-color="#FFFFFF"/><stop offset=".55" stop-color="#DDFBF6"/><stop offset="1" stop-color="#9FE8E4"/></radialGradient>
</defs>
<path fill="url(#hair)" d="M186 96 C176 160 172 220 176 290 C190 330 230 330 262 352 C300 376 330 372 372 396 C340 350 300 330 276 286 C252 236 246 160 226 96 Z"/>
<path fill="url(#sash)" d="M214 236 C260 262 286 300 330 308 C356 314 376 300 396 308 C372 322 350 334 322 328 C280 320 250 290 212 262 Z"/>
<path fill="url(#robe)" d="M184 128 C172 160 168 196 166 236 C160 330 142 470 96 612 C124 596 146 618 170 598 C196 620 226 598 252 614 C280 596 300 612 330 600 C280 480 246 340 238 236 C236 196 230 160 220 128 Z"/>
<path fill="#5B1719" d="M200 240 C200 350 192 480 172 596 L196 606 C208 490 212 360 208 240 Z" opacity=".7"/>
<path fill="none" stroke="#C8463A" stroke-width="4" opacity=".55" d="M176 262 C170 370 150 490 118 594 M228 262 C236 360 262 480 300 590"/>
<path fill="#9A2A25" d="M178 146 C156 168 132 206 112 250 C98 284 100 330 84 388 C116 372 138 330 152 282 C164 240 180 200 190 172 Z"/>
<path fill="#822120" d="M226 146 C246 176 256 216 260 262 C264 316 282 366 286 420 C258 392 240 346 234 292 C228 240 220 200 216 172 Z"/>
<path fill="none" stroke="#E9C46A" stroke-width="5" opacity=".8" d="M111 252 C98 286 100 330 84 386 M261 264 C265 318 283 368 286 416"/>
<path fill="#E9C46A" d="M170 226 C190 234 218 234 236 226 L238 240 C216 249 190 249 168 240 Z" opacity=".85"/>
<path fill="url(#veil)" d="M172 164 C166 120 170 72 186 56 C196 46 214 46 224 56 C242 74 244 122 238 164 C228 154 220 172 210 160 C198 174 188 154 172 164 Z"/>
<path fill="none" stroke="#F7C49A" stroke-width="4" opacity=".7" d="M176 148 C172 112 178 76 192 60"/>
<path fill="none" stroke="#E9C46A" stroke-width="5" d="M172 163 C186 154 198 173 210 160 C220 172 228 154 238 163"/>
<path stroke="#E9C46A" stroke-width="3" opacity=".8" d="M174 166 v14 M188 162 v14 M204 168 v14 M222 166 v14 M237 166 v14"/>
<path stroke="#3A2A20" stroke-width="5" fill="none" d="M108 262 C86 252 66 254 52 266 M52 266 v20"/>
<ellipse cx="52" cy="316" rx="25" ry="30" fill="url(#lamp)"/>
<path fill="#6FA9A6" d="M40 285 h24 v5 h-24 z M40 342 h24 v5 h-24 z"/>
<path stroke="#9FE8E4" stroke-width="3" d="M52 347 v22"/>
</svg>'''


# The Taoist on his round: indigo robe, tall hat, a lantern on a stick. He looks to the right.
TAOIST = '''
<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 360 560">
<defs>
 <linearGradient id="robe" x1="1" y1="0" x2="0" y2="0"><stop offset="0" stop-color="#7E8FAE"/><stop offset=".35" stop-color="#3E5478"/><stop offset="1" stop-color="#1D2A42"/></linearGradient>
 <radialGradient id="lamp"><stop offset="0" stop-color="#FFF6DC"/><stop offset=".6" stop-color="#FFC873"/><stop offset="1" stop-color="#EE7F35"/></radialGradient>
</defs>
<path fill="#10161F" d="M128 26 h62 l8 70 h-80 z M108 92 h98 v16 h-98 z"/>
<path fill="#D8A983" d="M126 108 h66 q8 40 -14 62 h-36 q-22 -20 -16 -62 z"/>
<path fill="#10161F" d="M124 106 h30 q-6 40 -2 62 h-18 q-18 -26 -10 -62 z"/>
<path fill="url(#robe)" d="M132 164 q30 16 56 0 q34 40 40 110 q8 130 36 250 q-60 22 -112 10 q-52 12 -100 -8 q42 -130 46 -250 q2 -70 34 -112 z"/>
<path fill="#E9E2D0" d="M146 166 l18 74 l20 -74 l-10 -2 l-10 44 l-10 -44 z"/>
<path fill="#10161F" d="M96 262 q60 20 128 2 l2 18 q-66 18 -132 -2 z"/>
<path fill="url(#robe)" d="M176 190 q40 12 76 50 q20 22 30 20 l8 30 q-36 26 -72 10 q-44 -30 -62 -70 z"/>
<path stroke="#3A2A20" stroke-width="7" fill="none" d="M262 288 L330 196 M328 198 v34"/>
<ellipse cx="328" cy="272" rx="30" ry="37" fill="url(#lamp)"/>
<path fill="#5A2416" d="M312 232 h32 v7 h-32 z M312 306 h32 v7 h-32 z"/>
</svg>'''


def taoist(height):
    return kit.svg_picture(TAOIST.format(w=round(height * 360 / 560), h=height))


def bride(height):
    return kit.svg_picture(BRIDE.format(w=round(height * 400 / 640), h=height))


def willow(shape, root, count, length, seed, lean=0.0):
    """Hanging twigs with narrow leaves, as a mask."""
    from PIL import Image, ImageDraw

    source = kit.random(seed)
    scale = 2
    picture = Image.new('L', (shape[1] * scale, shape[0] * scale))
    draw = ImageDraw.Draw(picture)
    for _ in range(count):
        x, y = root[0] + source.normal(0, length * 0.42), root[1]
        reach = length * source.uniform(0.35, 1.05)
        sway = source.normal(lean, 0.12)
        steps = 70
        bend = source.uniform(0.4, 1.4)
        path = []
        for i in range(steps):
            t = i / (steps - 1)
            path.append((x + reach * (sway * t + 0.05 * math.sin(t * 5 * bend)), y + reach * t))
        for a, b, t in zip(path, path[1:], np.linspace(0, 1, steps)):
            draw.line([a[0] * scale, a[1] * scale, b[0] * scale, b[1] * scale], fill=255, width=max(1, round(3.2 * (1 - t) * scale * length / 500)))
        for i in range(8, steps, 2):
            side = 1 if (i // 2) % 2 else -1
            px, py = path[i]
            leaf = length * source.uniform(0.04, 0.065) * (1.15 - 0.5 * i / steps)
            angle = math.pi / 2 + side * source.uniform(0.25, 0.7)
            dx, dy = math.cos(angle) * leaf, math.sin(angle) * leaf
            w = leaf * 0.13
            nx, ny = -dy / leaf * w, dx / leaf * w
            points = [(px, py), (px + dx * 0.4 + nx, py + dy * 0.4 + ny), (px + dx, py + dy), (px + dx * 0.4 - nx, py + dy * 0.4 - ny)]
            draw.polygon([(u * scale, v * scale) for u, v in points], fill=255)
    return np.asarray(picture.resize((shape[1], shape[0]), Image.LANCZOS)) / 255
