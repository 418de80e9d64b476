namespace Dawnmere.Game;

/// <summary>A visual effect on a character, on the map or in a window.</summary>
[Table("Decorations", "Deco", Key = "Code")]
public sealed class DecorationVO : XmlRow
{
    [Column] public int Code;
    [Column] public string ResName = "";
    [Column] public int HangPos; // 1: follows the character, 3: attached to DecoPart, else: fixed on the ground
    [Column(DefaultNumber = 0)] public float SoundDelay;
    [Column] public string DecoPart = "";
    [Column] public string HotExtended = "";

    /// <summary>Whether the effect counts towards the limit for effects of other players.</summary>
    [Column(IsReadByRow = true)] public bool Limit;

    [Column("NewSounds", IsReadByRow = true), ForeignKey("Sound")] public string[]? SoundEffects;

    /// <summary>Further effects that start together with it.</summary>
    [Column("AddDeco", IsReadByRow = true), ForeignKey("Decorations")] public int[]? AddDecos;

    /// <summary>In seconds; -1 if not set.</summary>
    [Column("Times", IsReadByRow = true)] public float Duration = -1;

    /// <summary>One sound for male and one for female characters. With another number of sounds, none is played.</summary>
    [Column("Sound_Sex", IsReadByRow = true), ForeignKey("Sound")] public string[] SoundSex = [];

    protected override void Complete(XElement element)
    {
        Limit = element.GetAttributeInt("Limit", -1) == 1;
        SoundSex = element.GetAttributeStr("Sound_Sex").Split('|');
        if (element.GetAttributeStr("AddDeco") is { Length: > 0 } more)
            AddDecos = Array.ConvertAll(more.Split(','), ConvertExt.SafeConvertToInt32);
        if (element.GetAttributeStr("NewSounds") is { Length: > 0 } sounds)
            SoundEffects = sounds.Split('|');
        if (element.GetAttributeStr("Times") is { Length: > 0 } times)
            Duration = ConvertExt.SafeConvertToFloat(times, 0);
    }
}
