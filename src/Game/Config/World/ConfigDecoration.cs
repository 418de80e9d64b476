namespace Dawnmere.Game;

/// <summary>Visual effects by code.</summary>
public static class ConfigDecoration
{
    private static readonly Table<DecorationVO> Effects = new();

    public static DecorationVO? GetDecorationVOByCode(int code) => Effects.Find(code);

    public static Dictionary<int, DecorationVO> GetDecorationVODict() => Effects.ByKey;
}
