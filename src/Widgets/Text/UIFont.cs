namespace Dawnmere.Widgets;

public enum UIFontStyle { Normal, Bold, Italic, BoldAndItalic }

/// <summary>A font for labels: the fonts of the system, or sprites of an atlas.</summary>
public sealed class UIFont : EngineObject
{
    private readonly Dictionary<int, FontGlyph> _plain = [], _bold = [];
    private readonly UIAtlas? _atlas;
    private readonly float _size = 1;

    public UIFont(string name = "System") => Name = name;

    /// <summary>Creates a font from sprites. `size` is the font size that they were drawn for.</summary>
    public UIFont(string name, UIAtlas atlas, int size, IReadOnlyDictionary<char, string> sprites)
    {
        Name = name;
        _atlas = atlas;
        _size = size;
        foreach (var (character, sprite) in sprites)
            if (atlas.GetSprite(sprite) is { } picture)
                _plain[character] = new FontGlyph(null, 0, (float)picture.width / size, picture);
    }

    public static UIFont Default { get; } = new();

    /// <summary>Starts loading the system's fonts, so that the first label does not have to wait.</summary>
    public static void Prepare() => _ = FontFiles.Reading;

    /// <summary>The atlas of a font made of sprites, else null.</summary>
    public UIAtlas? atlas => _atlas.OrNull();

    /// <summary>The font size at which sprites have their original size. 0 for system fonts.</summary>
    public float pictureSize => _atlas == null ? 0 : _size;

    /// <summary>Draws characters in advance at the current scale of the interface, so that the first label with them appears without
    /// delay.</summary>
    public void RequestCharactersInTexture(string characters, int size, UIFontStyle style = UIFontStyle.Normal)
    {
        var pixels = UIRoot.list is [var root, ..] ? size / root.pixelSizeAdjustment : size;
        foreach (var character in characters.EnumerateRunes())
            if (Find(character.Value, style is UIFontStyle.Bold or UIFontStyle.BoldAndItalic) is { Face: { } face } letter)
                GlyphPage.Predraw(face, letter.Glyph, pixels, style is UIFontStyle.Italic or UIFontStyle.BoldAndItalic,
                    places: LineBreaking.IsWide(character.Value) ? 1 : 4);
    }

    /// <summary>Finds the glyph of a character. `narrow` selects the form of shared punctuation marks for other languages than
    /// Chinese.</summary>
    internal FontGlyph Find(int character, bool bold, bool narrow = false)
    {
        if (_atlas != null)
            return _plain.GetValueOrDefault(character);
        var known = bold ? _bold : _plain;
        var key = narrow ? ~character : character;
        if (known.TryGetValue(key, out var letter))
            return letter;
        var faces = FontFiles.Faces(bold);
        foreach (var face in faces)
            if (face.Glyph(character) is > 0 and var glyph && face.Advance(glyph) is var advance && (!narrow || advance < 0.95f))
                return known[key] = new FontGlyph(face, glyph, advance, null);
        if (narrow)
            return known[key] = Find(character, bold);
        // If no font has the character, use the empty box of the first one.
        var isBlank = character < 0x10000 && char.IsWhiteSpace((char)character);
        return known[key] = new FontGlyph(faces[0], 0, isBlank ? 0.25f : faces[0].Advance(0), null);
    }
}

/// <summary>A character in a font: a glyph or a sprite, and its width relative to the font size.</summary>
internal readonly record struct FontGlyph(FontFace? Face, ushort Glyph, float Advance, UISpriteData? Picture);
