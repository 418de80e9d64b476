namespace Dawnmere.Widgets;

public enum UIFontStyle { Normal, Bold, Italic, BoldAndItalic }

/// <summary>What labels write with: the system's typefaces, or letters drawn as sprites of an atlas.</summary>
public sealed class UIFont : EngineObject
{
    private readonly Dictionary<int, FontGlyph> _plain = [], _bold = [];
    private readonly UIAtlas? _atlas;
    private readonly float _size = 1;

    public UIFont(string name = "System") => Name = name;

    /// <summary>Letters as pictures: each character has a sprite of the atlas; the size is the one they were drawn for.</summary>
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

    /// <summary>Begins to read the typefaces. The first label would wait for them.</summary>
    public static void Prepare() => _ = FontFiles.Reading;

    /// <summary>The atlas of a font of pictures, else null.</summary>
    public UIAtlas? atlas => _atlas.OrNull();

    /// <summary>The size at which its pictures show as drawn; 0 for typefaces.</summary>
    public float pictureSize => _atlas == null ? 0 : _size;

    /// <summary>Draws letters as large as the interface shows them, so that the first label with them need not.</summary>
    public void RequestCharactersInTexture(string characters, int size, UIFontStyle style = UIFontStyle.Normal)
    {
        var pixels = UIRoot.list is [var root, ..] ? size / root.pixelSizeAdjustment : size;
        foreach (var character in characters.EnumerateRunes())
            if (Find(character.Value, style is UIFontStyle.Bold or UIFontStyle.BoldAndItalic) is { Face: { } face } letter)
                GlyphPage.Predraw(face, letter.Glyph, pixels, style is UIFontStyle.Italic or UIFontStyle.BoldAndItalic,
                    places: LineBreaking.IsWide(character.Value) ? 1 : 4);
    }

    /// <summary>Among other than Chinese letters, marks that both share are narrow.</summary>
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
        // The empty box of the first face stands for a letter that no face has.
        return known[key] = new FontGlyph(faces[0], 0, character < 0x10000 && char.IsWhiteSpace((char)character) ? 0.25f : faces[0].Advance(0), null);
    }
}

/// <summary>A character in a font: a glyph of a face or a picture, and its width in parts of the size.</summary>
internal readonly record struct FontGlyph(FontFace? Face, ushort Glyph, float Advance, UISpriteData? Picture);
