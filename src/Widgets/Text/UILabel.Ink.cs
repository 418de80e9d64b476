/*
 * Turns laid out text into vertices that match the window's pixels. Each fill runs Arrange, then
 * PrepareInk, which keeps a list of letter quads in pixels, and then Write, which places them line
 * by line in label units and colours them. PrepareInk rebuilds the list only after MarkInkChanged
 * or once a new scale holds still. TakeLetters fills it from a glyph page and TakePictures from a
 * sprite atlas, both using _inkScale, by which Write later divides.
 */
using System.Runtime.InteropServices;

namespace Dawnmere.Widgets;

/// <summary>How a label gets its letters onto the pixels of the window.</summary>
public partial class UILabel
{
    /// <summary>
    /// Working lists common to all labels. TakeLetters overwrites them on every run, so it must not
    /// run for two labels at once.
    /// </summary>
    private static readonly List<GlyphKey> Keys = [];
    private static readonly List<GlyphPlace> Places = [];

    private readonly List<GlyphQuad> _ink = [];
    private GlyphPage? _page;
    private bool _inkStale = true;
    /// <summary>
    /// _inkScale belongs to the letters in _ink and is 0 before there are any; _nextScale is the
    /// candidate that has to be seen again before it replaces it.
    /// </summary>
    private float _inkScale, _nextScale;

    /// <summary>One letter or its rim: its place in pixels from the start of its line, y up from the base line.</summary>
    private struct GlyphQuad
    {
        public int Line;
        public float Left, Bottom, Width, Height;
        public Vector4 Texture;
        public uint Tint;
        /// <summary>
        /// HasTint is needed because a Tint of 0 is a colour too and cannot stand for "no tag".
        /// </summary>
        public bool HasTint, IsRim;
    }

    public override Material? material
    {
        // FirstPage keeps the page it finds, so later reads return the same material until
        // TakeLetters changes it.
        get => text.Length == 0 ? null : Font.atlas is { } atlas ? atlas.spriteMaterial : _page?.Material ?? FirstPage();
        set { }
    }

    internal override int Rank => 1;

    /// <summary>
    /// No rotation or skew, so the label's axes run along those of the window.
    /// </summary>
    private bool IsUpright => ToPanel is { M12: 0, M21: 0 };

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        // The letters are made from the layout, so it has to be up to date first.
        Arrange();
        PrepareInk();
        if (_ink.Count == 0)
            return;
        var first = verts.Count;
        var alpha = UsedAlpha;
        var tint = color.WithAlpha(alpha);
        if (effectsEnabled && effectStyle != UITextEffect.None)
        {
            // The effect fades with the label: an effect alpha of 0.5 on a label at 0.5 gives
            // 0.25.
            var effect = effectColor.WithAlpha(effectColor.A * alpha).ToRgba32();
            // The shift is in whole pixels, so a shadow is as sharp as its text. At scale 1.5, a
            // distance of 0.3 would round to 0 and is raised to 1.
            var shift = effectStyle == UITextEffect.Shadow
                ? new Vector2(Pixels(effectDistance.X), -Pixels(effectDistance.Y)) : Vector2.Zero;
            // Rims have their own quads and need no shift, while a shadow reuses the letters'
            // quads.
            Write(verts, uvs, cols, rims: effectStyle == UITextEffect.Outline, shift, tint, effect);
        }
        Write(verts, uvs, cols, rims: false, Vector2.Zero, tint, null);
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }

    /// <summary>Appends the corners of its text to a mesh of one's own, with letters made for so many pixels a unit, and returns the
    /// picture that they lie in. Such a label needs neither object nor panel.</summary>
    public Texture? Print(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, float pixels)
    {
        (ToPanel, UsedAlpha) = (Matrix4x4.CreateScale(pixels), color.A);
        // Without an owner nobody would call again for the scale to settle, so the old one is
        // dropped and the new one taken immediately.
        if (_inkScale != pixels) _inkScale = 0;
        OnFill(verts, uvs, cols);
        return mainTexture;
    }

    /// <summary>A distance in whole pixels; what is asked for never vanishes.</summary>
    private float Pixels(float units) =>
        units == 0 ? 0 : MathF.CopySign(Math.Max(1, MathF.Round(MathF.Abs(units) * _inkScale)), units);

    private void MarkInkChanged()
    {
        // Needed besides MarkChanged, as a new fill by itself reuses the existing letters.
        _inkStale = true;
        MarkChanged();
    }

    /// <summary>
    /// A search without letters is enough to get a page, and with it a material.
    /// </summary>
    private Material FirstPage() => (_page = GlyphPage.Find([], [], null)).Material;

    /// <summary>Makes the letters at the size they have on the window, or will have there. While the label grows or shrinks otherwise
    /// it keeps those it has.</summary>
    private void PrepareInk()
    {
        // Pixels per unit of height, measured along the label's own y axis so that rotation does
        // not change it. Without an owner, the matrix alone decides.
        var scale = (Owner?.PixelScale ?? 1) * new Vector2(ToPanel.M21, ToPanel.M22).Length() * (Owner == null ? 1 : TweenScale.GrowthOf(Transform, Owner.Transform));
        if (MathF.Abs(scale - _inkScale) > _inkScale * 0.0005f && scale > 0)
        {
            // While the scale differs on every call, the letters stay as they are and the owner is
            // asked to look again. With calls at 1.2, 1.4 and 1.4, only the third makes new
            // letters.
            if (_inkScale == 0 || MathF.Abs(scale - _nextScale) < scale * 0.0005f)
            {
                _inkScale = scale;
                _inkStale = true;
            }
            else
                Owner?.LookAgain(this);
            // Remembered even when not accepted, since the next call compares with it.
            _nextScale = scale;
        }
        if (!_inkStale)
            return;
        // Cleared before the work, so the following fills reuse the result.
        _inkStale = false;
        _ink.Clear();
        if (Font.atlas is { } atlas)
            TakePictures(atlas);
        else
            TakeLetters();
    }

    private void TakeLetters()
    {
        Keys.Clear();
        var size = GlyphKey.SizeOf(_layout.Size * _inkScale);
        var slanted = fontStyle is UIFontStyle.Italic or UIFontStyle.BoldAndItalic;
        // In eighths of a pixel and never less than 8: a distance of 0.5 at scale 1 is raised to
        // one pixel. Only the X distance counts.
        var rim = effectsEnabled && effectStyle == UITextEffect.Outline
            ? (byte)Math.Clamp(Math.Max(1, MathF.Abs(effectDistance.X) * _inkScale) * 8, 0, 255) : (byte)0;
        var letters = CollectionsMarshal.AsSpan(_layout.Letters);
        // Round 0 collects the rims and round 1 the letters; without an outline, round 0 is
        // skipped.
        for (var round = rim > 0 ? 0 : 1; round < 2; round++)
            foreach (var line in _layout.Lines)
                for (var i = line.First; i < line.Last; i++)
                    if (letters[i].Letter.Face is { } face && !LineBreaking.IsBlank(letters[i].Character))
                        Keys.Add(new GlyphKey(face, letters[i].Letter.Glyph, size, Phase(letters[i]), round == 0 ? rim : (byte)0, slanted));
        // The span handed to Find needs one slot for each key, and must be taken after the resize,
        // which can move the list's storage.
        CollectionsMarshal.SetCount(Places, Keys.Count);
        var places = CollectionsMarshal.AsSpan(Places);
        var page = GlyphPage.Find(CollectionsMarshal.AsSpan(Keys), places, _page);
        // The page decides the material, so the owner must sort the label into its groups anew.
        if (page != _page)
        {
            _page = page;
            Owner?.Regroup();
        }
        // Runs through both rounds without a reset, because the keys were added in exactly this
        // order.
        var at = 0;
        for (var round = rim > 0 ? 0 : 1; round < 2; round++)
            for (var line = 0; line < _layout.Lines.Count; line++)
                for (var i = _layout.Lines[line].First; i < _layout.Lines[line].Last; i++)
                {
                    // Must skip the same letters as the loop that added the keys, otherwise
                    // letters would get each other's pictures.
                    if (letters[i].Letter.Face == null || LineBreaking.IsBlank(letters[i].Character))
                        continue;
                    // Advances even if the place turns out to be empty, so that later letters
                    // still find theirs.
                    var place = places[at++];
                    if (place.Width == 0)
                        continue;
                    var w = page.Texture.Width;
                    var h = page.Texture.Height;
                    // Page rows count from the top and texture coordinates from the bottom: a
                    // place at Y 0 with height 16 on a page 256 high spans 0.9375 to 1.
                    _ink.Add(new GlyphQuad
                    {
                        Line = line,
                        Left = MathF.Floor(PenX(letters[i]) + 0.001f) + place.Left,
                        Bottom = -place.Top - place.Height,
                        Width = place.Width,
                        Height = place.Height,
                        Texture = new Vector4((float)place.X / w, 1 - (float)(place.Y + place.Height) / h,
                            (float)(place.X + place.Width) / w, 1 - (float)place.Y / h),
                        Tint = letters[i].Tint,
                        HasTint = letters[i].HasTint,
                        IsRim = round == 0,
                    });
                }
    }

    private void TakePictures(UIAtlas atlas)
    {
        var letters = CollectionsMarshal.AsSpan(_layout.Letters);
        for (var line = 0; line < _layout.Lines.Count; line++)
            for (var i = _layout.Lines[line].First; i < _layout.Lines[line].Last; i++)
                if (letters[i].Letter.Picture is { } picture)
                {
                    // Window pixels for each pixel of the sprite: size 24 with sprites drawn for
                    // 48, at scale 1, halves them.
                    var size = _layout.Size / Font.pictureSize * _inkScale;
                    // IsRim stays false, so sprites can have a shadow but the outline pass finds
                    // nothing to draw.
                    _ink.Add(new GlyphQuad
                    {
                        Line = line,
                        Left = letters[i].X * _inkScale,
                        Bottom = -0.12f * _layout.Size * _inkScale,
                        Width = picture.width * size,
                        Height = picture.height * size,
                        Texture = atlas.ToTexture(picture),
                        Tint = letters[i].Tint,
                        HasTint = letters[i].HasTint,
                    });
                }
    }

    /// <summary>The pen in pixels from the start of the line. Chinese characters stand on whole pixels, others on quarters.</summary>
    private float PenX(in PlacedLetter letter)
    {
        // Quarter steps limit a letter to four variants per size, yet keep spacing even: 7.6
        // becomes 7.5.
        var x = letter.X * _inkScale;
        return LineBreaking.IsWide(letter.Character) ? MathF.Round(x) : MathF.Round(x * 4) / 4;
    }

    private byte Phase(in PlacedLetter letter)
    {
        // The fraction of the pen that the glyph itself must contain: 7.5 gives phase 2, while
        // Left uses the 7. The mask keeps the result within 0 to 3.
        var x = PenX(letter);
        return (byte)((int)MathF.Round((x - MathF.Floor(x + 0.001f)) * 4) & 3);
    }

    private void Write(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, bool rims, Vector2 shift, Color tint, uint? only)
    {
        var size = _layout.Size;
        // From pixels back to units with the scale the letters were made at, so they stretch along
        // with a label whose scale has not settled.
        var pixel = 1 / _inkScale;
        var high = size * 0.88f * _inkScale;
        var low = size * -0.12f * _inkScale;
        var (top, bottom) = applyGradient ? (tint * gradientTop, tint * gradientBottom) : (tint, tint);
        var plainTop = top.ToRgba32();
        var plainBottom = bottom.ToRgba32();
        var line = -1;
        var origin = Vector2.Zero;
        foreach (ref readonly var ink in CollectionsMarshal.AsSpan(_ink))
        {
            if (ink.IsRim != rims)
                continue;
            // Quads are stored line by line, so the origin is worked out only when the line
            // changes.
            if (ink.Line != line)
                origin = LineOrigin(line = ink.Line);
            var left = origin.X + (ink.Left + shift.X) * pixel;
            var down = origin.Y + (ink.Bottom + shift.Y) * pixel;
            Quads.Add(verts, uvs, cols, new Vector4(left, down, left + ink.Width * pixel, down + ink.Height * pixel), ink.Texture,
                only ?? plainTop);
            if (only != null)
                continue;
            // Replaces the colours of the quad just added. The span is taken anew each time,
            // because a growing list leaves an older span on its former array.
            var corners = CollectionsMarshal.AsSpan(cols)[^4..];
            if (ink.HasTint)
                corners.Fill(WithAlpha(ink.Tint, tint.A));
            else if (applyGradient)
            {
                // Corners 0 and 3 are the lower ones, 1 and 2 the upper. Parts outside the band
                // are clamped to the end colours.
                corners[0] = corners[3] = Color.Lerp(bottom, top, Math.Clamp((ink.Bottom - low) / (high - low), 0, 1)).ToRgba32();
                corners[1] = corners[2] = Color.Lerp(bottom, top, Math.Clamp((ink.Bottom + ink.Height - low) / (high - low), 0, 1)).ToRgba32();
            }
        }
    }

    /// <summary>
    /// Scales the tag's own alpha by the label's and leaves the other three bytes alone: 0xFF at
    /// 0.5 becomes 0x80.
    /// </summary>
    private static uint WithAlpha(uint color, float alpha) => color & 0xffffff | (uint)((color >> 24) * alpha + 0.5f) << 24;

    /// <summary>Where a line's base line begins, in the label's space, moved onto a whole pixel of the window.</summary>
    internal Vector2 LineOrigin(int line)
    {
        var size = localSize;
        var pivot = pivotOffset;
        // Automatic follows the pivot, so a label pivoted at its right edge also aligns its lines
        // to the right.
        var side = alignment == UITextAlignment.Automatic ? pivot.X : ((int)alignment - 1) / 2f;
        var left = -pivot.X * size.X;
        var bottom = -pivot.Y * size.Y;
        var width = line < _layout.Lines.Count ? _layout.Lines[line].Width : 0;
        // The text lies in the label as the pivot lies: at its top, in its middle or at its bottom.
        var top = bottom + size.Y - (size.Y - Math.Max(_layout.Height, _layout.LineHeight)) * (1 - pivot.Y);
        // At size 16 the line height is 19, so the base line lies 9.5 + 6.08 = 15.58 units below
        // the top of its line.
        var origin = new Vector2(left + (size.X - width) * side,
            top - line * _layout.Pitch - _layout.LineHeight / 2 - _layout.Size * 0.38f);
        // A turned or mirrored label has no pixel grid to align to, and a scale of 0 could not be
        // divided by below.
        if (!IsUpright || ToPanel.M11 <= 0 || ToPanel.M22 <= 0)
            return origin;
        var scale = new Vector2(ToPanel.M11, ToPanel.M22);
        var move = new Vector2(ToPanel.M41, ToPanel.M42);
        // At scale 1.5 with no offset and one pixel per unit, 4.2 becomes 6.3 pixels, is rounded
        // to 6 and returns as 4.
        var pixels = (origin * scale + move) * (Owner?.PixelScale ?? 1);
        var whole = new Vector2(MathF.Round(pixels.X), MathF.Round(pixels.Y));
        return (whole / (Owner?.PixelScale ?? 1) - move) / scale;
    }
}
