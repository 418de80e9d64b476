/*
 * Builds the mesh of a label's text. OnFill has the text laid out, PrepareQuads turns the layout
 * into cached quads measured in window pixels, and AppendQuads converts these to label units and
 * adds colours and effects. The cache is rebuilt only when it is marked stale or the scale has
 * settled at a new value, while colours and line origins are worked out on every fill. System
 * fonts get their quads from a glyph page, sprite fonts from their atlas. The order is fixed:
 * quads need a finished layout, and AppendQuads divides by the scale that PrepareQuads sets.
 */
using System.Runtime.InteropServices;

namespace Dawnmere.Widgets;

/// <summary>Creates the quads that draw the text of a label, aligned to the pixels of the window.</summary>
public partial class UILabel
{
    /// <summary>
    /// Scratch lists shared by all labels and refilled by each AddFontQuads call, so two labels
    /// must not prepare their quads at the same time.
    /// </summary>
    private static readonly List<GlyphKey> GlyphKeys = [];
    private static readonly List<GlyphPlace> GlyphPlaces = [];

    private readonly List<GlyphQuad> _quads = [];
    private GlyphPage? _glyphPage;
    private bool _areQuadsStale = true;
    /// <summary>
    /// _quadScale is the pixels per unit that the cached quads were built for, 0 if none;
    /// _lastScale is the latest differing scale, kept to notice when scaling stops.
    /// </summary>
    private float _quadScale, _lastScale;

    /// <summary>A glyph or its outline. Positions are in pixels from the start of the baseline, with y up.</summary>
    private struct GlyphQuad
    {
        public int Line;
        public float Left, Bottom, Width, Height;
        /// <summary>
        /// Left, bottom, right and top in texture coordinates, with y up.
        /// </summary>
        public Vector4 Texture;
        public uint Tint;
        public bool HasTint, IsOutline;
    }

    public override Material? material
    {
        // Before the first fill there is no page yet, so FirstPage supplies one and the label
        // still has a material to be grouped by.
        get => text.Length == 0 ? null : Font.atlas is { } atlas ? atlas.spriteMaterial : _glyphPage?.Material ?? FirstPage();
        set { }
    }

    internal override int DrawRank => 1;

    /// <summary>
    /// Also true for a mirrored label, which is why LineOrigin checks the signs of the scale as
    /// well.
    /// </summary>
    private bool IsUpright => ToPanel is { M12: 0, M21: 0 };

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        LayOut();
        PrepareQuads();
        if (_quads.Count == 0)
            return;
        // Lists may already hold other vertices, so the callback is told where those of this label
        // begin.
        var first = verts.Count;
        var alpha = UsedAlpha;
        var tint = color.WithAlpha(alpha);
        if (effectsEnabled && effectStyle != UITextEffect.None)
        {
            var effect = effectColor.WithAlpha(effectColor.A * alpha).ToRgba32();
            // Label space has y up, so a positive Y distance is negated to move the shadow down.
            var shift = effectStyle == UITextEffect.Shadow
                ? new Vector2(ToWholePixels(effectDistance.X), -ToWholePixels(effectDistance.Y)) : Vector2.Zero;
            // The effect is appended before the text so that the text is painted over it.
            AppendQuads(verts, uvs, cols, rims: effectStyle == UITextEffect.Outline, shift, tint, effect);
        }
        AppendQuads(verts, uvs, cols, rims: false, Vector2.Zero, tint, null);
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }

    /// <summary>Appends the quads of the text to any mesh, at a scale in pixels per unit, and returns their texture. A label used like this
    /// needs neither object nor panel.</summary>
    public Texture? AppendTo(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, float pixels)
    {
        (ToPanel, UsedAlpha) = (Matrix4x4.CreateScale(pixels), color.A);
        // A scale of 0 makes PrepareQuads accept the new one at once; otherwise it would wait for
        // a second call with the same scale.
        if (_quadScale != pixels) _quadScale = 0;
        OnFill(verts, uvs, cols);
        return mainTexture;
    }

    /// <summary>Rounds a distance to whole pixels, but at least one pixel unless it is 0.</summary>
    private float ToWholePixels(float units) =>
        units == 0 ? 0 : MathF.CopySign(Math.Max(1, MathF.Round(MathF.Abs(units) * _quadScale)), units);

    private void MarkGlyphsChanged()
    {
        // MarkChanged alone would refill the mesh from the old quads.
        _areQuadsStale = true;
        MarkChanged();
    }

    private Material FirstPage() => (_glyphPage = GlyphPage.Find([], [], null)).Material;

    /// <summary>Updates the quads if the text or its size on the screen has changed. During a <see cref="TweenScale"/> the glyphs have the
    /// size of its larger end; while something else scales the label, they keep their previous size.</summary>
    private void PrepareQuads()
    {
        // The length of the matrix's second row is the vertical scale even when rotated: after a
        // quarter turn M22 is 0 and M21 holds it.
        var scale = new Vector2(ToPanel.M21, ToPanel.M22).Length();
        if (Owner != null)
            scale *= Owner.PixelScale * TweenScale.GrowthOf(Transform, Owner.Transform);
        // Differences up to 0.05% are ignored, and a label scaled to 0 keeps its quads.
        if (MathF.Abs(scale - _quadScale) > _quadScale * 0.0005f && scale > 0)
        {
            // Accepts the first scale at once, later ones only when seen twice in a row. Going
            // from 1 to 1.5, the first call stores 1.5 and asks for a recheck, and the second
            // finds it unchanged and rebuilds.
            if (_quadScale == 0 || MathF.Abs(scale - _lastScale) < scale * 0.0005f)
            {
                _quadScale = scale;
                _areQuadsStale = true;
            }
            else
                Owner?.RecheckNextFrame(this);
            _lastScale = scale;
        }
        if (!_areQuadsStale)
            return;
        _areQuadsStale = false;
        _quads.Clear();
        if (Font.atlas is { } atlas)
            AddSpriteQuads(atlas);
        else
            AddFontQuads();
    }

    private void AddFontQuads()
    {
        // Outline width in eighths of a pixel, at least one pixel: 2 units at scale 1.5 are 3
        // pixels, so 24. The byte caps it just below 32 pixels.
        var outline = effectsEnabled && effectStyle == UITextEffect.Outline
            ? (byte)Math.Clamp(Math.Max(1, MathF.Abs(effectDistance.X) * _quadScale) * 8, 0, 255) : (byte)0;
        GlyphKeys.Clear();
        if (outline > 0)
            AddGlyphKeys(outline);
        AddGlyphKeys(outline: 0);
        // Sized before the span is taken, since growing the list can replace its array. Place n
        // belongs to key n.
        CollectionsMarshal.SetCount(GlyphPlaces, GlyphKeys.Count);
        var places = CollectionsMarshal.AsSpan(GlyphPlaces);
        var page = GlyphPage.Find(CollectionsMarshal.AsSpan(GlyphKeys), places, _glyphPage);
        // Another page means another material, so the owner has to group its widgets again.
        if (page != _glyphPage)
        {
            _glyphPage = page;
            Owner?.MarkForRegroup();
        }
        // Both passes added the same letters, so the halves match: with 5 visible letters, places
        // 0 to 4 are outlines and 5 to 9 the glyphs.
        if (outline > 0)
        {
            AddGlyphQuads(places[..(places.Length / 2)], page.Texture, isOutline: true);
            places = places[(places.Length / 2)..];
        }
        AddGlyphQuads(places, page.Texture, isOutline: false);
    }

    /// <summary>
    /// Keys and quads must use this same test, or places would be assigned to the wrong letters.
    /// </summary>
    private static bool HasGlyph(in PlacedLetter letter) => letter.Letter.Face != null && !LineBreaking.IsBlank(letter.Character);

    private void AddGlyphKeys(byte outline)
    {
        var size = GlyphKey.SizeOf(_layout.Size * _quadScale);
        var isSlanted = fontStyle is UIFontStyle.Italic or UIFontStyle.BoldAndItalic;
        var letters = CollectionsMarshal.AsSpan(_layout.Letters);
        foreach (var line in _layout.Lines)
            foreach (ref readonly var letter in letters[line.First..line.Last])
                if (HasGlyph(letter))
                    GlyphKeys.Add(new GlyphKey(letter.Letter.Face!, letter.Letter.Glyph, size, SubpixelPhase(letter), outline, isSlanted));
    }

    /// <summary>Adds a quad for each glyph. The places are in the order of <see cref="AddGlyphKeys"/>.</summary>
    private void AddGlyphQuads(ReadOnlySpan<GlyphPlace> places, Texture texture, bool isOutline)
    {
        var letters = CollectionsMarshal.AsSpan(_layout.Letters);
        var index = 0;
        for (var line = 0; line < _layout.Lines.Count; line++)
            foreach (ref readonly var letter in letters[_layout.Lines[line].First.._layout.Lines[line].Last])
            {
                if (!HasGlyph(letter))
                    continue;
                var place = places[index++];
                // Nothing to draw, but its place has been counted above, which keeps the index in
                // step with the keys.
                if (place.Width == 0)
                    continue;
                // Left takes only the whole pixels, as the key's phase covers the fraction. Top
                // counts downwards from the baseline: with Top -10 and Height 12, Bottom is -2.
                // Texture rows are flipped likewise.
                _quads.Add(new GlyphQuad
                {
                    Line = line,
                    Left = MathF.Floor(SnappedX(letter) + 0.001f) + place.Left,
                    Bottom = -place.Top - place.Height,
                    Width = place.Width,
                    Height = place.Height,
                    Texture = new Vector4((float)place.X / texture.Width, 1 - (float)(place.Y + place.Height) / texture.Height,
                        (float)(place.X + place.Width) / texture.Width, 1 - (float)place.Y / texture.Height),
                    Tint = letter.Tint,
                    HasTint = letter.HasTint,
                    IsOutline = isOutline,
                });
            }
    }

    private void AddSpriteQuads(UIAtlas atlas)
    {
        var letters = CollectionsMarshal.AsSpan(_layout.Letters);
        for (var line = 0; line < _layout.Lines.Count; line++)
            for (var i = _layout.Lines[line].First; i < _layout.Lines[line].Last; i++)
                if (letters[i].Letter.Picture is { } picture)
                {
                    // Pixels per sprite pixel: sprites drawn for size 32, shown at size 16 and
                    // scale 2, keep their original size.
                    var size = _layout.Size / Font.pictureSize * _quadScale;
                    _quads.Add(new GlyphQuad
                    {
                        Line = line,
                        Left = letters[i].X * _quadScale,
                        Bottom = -0.12f * _layout.Size * _quadScale,
                        Width = picture.width * size,
                        Height = picture.height * size,
                        Texture = atlas.ToTexture(picture),
                        Tint = letters[i].Tint,
                        HasTint = letters[i].HasTint,
                    });
                }
    }

    /// <summary>Position of a character in pixels, rounded to whole pixels for Chinese characters and to 1/4 pixel for others.</summary>
    private float SnappedX(in PlacedLetter letter)
    {
        var x = letter.X * _quadScale;
        return LineBreaking.IsWide(letter.Character) ? MathF.Round(x) : MathF.Round(x * 4) / 4;
    }

    private byte SubpixelPhase(in PlacedLetter letter)
    {
        // The quarter pixels left after the whole ones: 10.3 snaps to 10.25, which gives phase 1.
        // Wide characters get 0. Both this and the quad's Left floor with the same 0.001, so the
        // two parts add up.
        var x = SnappedX(letter);
        return (byte)((int)MathF.Round((x - MathF.Floor(x + 0.001f)) * 4) & 3);
    }

    private void AppendQuads(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, bool rims, Vector2 shift, Color tint, uint? only)
    {
        var size = _layout.Size;
        // Dividing by the scale of the quads, not the current one, keeps the text in its layout
        // while the label is being scaled.
        var pixel = 1 / _quadScale;
        // The gradient spans one font size, from 0.12 below the baseline to 0.88 above it.
        var high = size * 0.88f * _quadScale;
        var low = size * -0.12f * _quadScale;
        var (top, bottom) = applyGradient ? (tint * gradientTop, tint * gradientBottom) : (tint, tint);
        var plainTop = top.ToRgba32();
        var plainBottom = bottom.ToRgba32();
        var line = -1;
        var origin = Vector2.Zero;
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_quads))
        {
            if (quad.IsOutline != rims)
                continue;
            if (quad.Line != line)
                origin = LineOrigin(line = quad.Line);
            var left = origin.X + (quad.Left + shift.X) * pixel;
            var down = origin.Y + (quad.Bottom + shift.Y) * pixel;
            Quads.Add(verts, uvs, cols, new Vector4(left, down, left + quad.Width * pixel, down + quad.Height * pixel), quad.Texture,
                only ?? plainTop);
            // Effects have a single colour, without tags or gradient.
            if (only != null)
                continue;
            // The four colours just added, fetched after the call because adding can replace the
            // list's array.
            var corners = CollectionsMarshal.AsSpan(cols)[^4..];
            if (quad.HasTint)
                corners.Fill(WithAlpha(quad.Tint, tint.A));
            else if (applyGradient)
            {
                // Each edge is coloured by its height in the band: at size 20 and scale 1 the band
                // runs from -2.4 to 17.6, so an edge on the baseline is 0.12 of the way up.
                corners[0] = corners[3] = Color.Lerp(bottom, top, Math.Clamp((quad.Bottom - low) / (high - low), 0, 1)).ToRgba32();
                var upper = Math.Clamp((quad.Bottom + quad.Height - low) / (high - low), 0, 1);
                corners[1] = corners[2] = Color.Lerp(bottom, top, upper).ToRgba32();
            }
        }
    }

    /// <summary>
    /// Multiplies the alpha in the top byte: 0x80 at 0.5 becomes 0x40. Needs an alpha from 0 to 1,
    /// since more could overflow the byte.
    /// </summary>
    private static uint WithAlpha(uint color, float alpha) => color & 0xffffff | (uint)((color >> 24) * alpha + 0.5f) << 24;

    /// <summary>Returns the start of a line's baseline in the space of the label, rounded to a whole pixel of the window.</summary>
    internal Vector2 LineOrigin(int line)
    {
        var size = localSize;
        var pivot = pivotOffset;
        // Share of the free width left of the line: alignments 1, 2 and 3 give 0, 0.5 and 1.
        var side = alignment == UITextAlignment.Automatic ? pivot.X : ((int)alignment - 1) / 2f;
        var left = -pivot.X * size.X;
        var bottom = -pivot.Y * size.Y;
        // A line past the last one counts as empty, so an origin exists even without text.
        var width = line < _layout.Lines.Count ? _layout.Lines[line].Width : 0;
        // The pivot also aligns the text vertically within the label.
        var top = bottom + size.Y - (size.Y - Math.Max(_layout.Height, _layout.LineHeight)) * (1 - pivot.Y);
        // The 0.38 centres the band from -0.12 to 0.88 on the middle of the line.
        var origin = new Vector2(left + (size.X - width) * side,
            top - line * _layout.LinePitch - _layout.LineHeight / 2 - _layout.Size * 0.38f);
        if (!IsUpright || ToPanel.M11 <= 0 || ToPanel.M22 <= 0)
            return origin;
        // Converts to window pixels, rounds and converts back: with scale 1, move 0.3 and 2 pixels
        // per unit, 10 becomes 20.6, then 21, then 10.2. The whole-pixel offsets of the quads rely
        // on this to stay sharp.
        var scale = new Vector2(ToPanel.M11, ToPanel.M22);
        var move = new Vector2(ToPanel.M41, ToPanel.M42);
        var pixels = (origin * scale + move) * (Owner?.PixelScale ?? 1);
        var whole = new Vector2(MathF.Round(pixels.X), MathF.Round(pixels.Y));
        return (whole / (Owner?.PixelScale ?? 1) - move) / scale;
    }
}
