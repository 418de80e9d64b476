using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class for the small text and icon that an activity adds to a nameplate.</summary>
public abstract class ActivityNameplate : Behaviour
{
    public BatchesText? textName;
    public BatchesSprite? spriteChest;

    /// <summary>Size of the icon.</summary>
    public Vector2 iconSize;

    /// <summary>Size of the icon together with its text.</summary>
    internal virtual Vector2 Size => new(Math.Max(iconSize.X, textName!.size.X), iconSize.Y + textName.size.Y);

    public void SetData(string text, Color color) => (textName!.text, textName.color) = (text, color);
}

/// <summary>Countdown until a dead boss respawns.</summary>
public sealed class BossWaJueHead : ActivityNameplate;

/// <summary>Countdown until an ore vein can be mined again.</summary>
public sealed class YeWaiCaiKuangHead : ActivityNameplate;

/// <summary>Number of treasure chests of one type that a player carries.</summary>
public sealed class DuoBaoBoxHead : ActivityNameplate
{
    private static readonly Color CountColor = UITools.ParseColor("7FDB78");

    /// <summary>The most valuable chest first.</summary>
    private readonly string[] _icons = ["dbqb_baoxiang1", "dbqb_baoxiang2", "dbqb_baoxiang3"];

    internal override Vector2 Size => iconSize;

    /// <param name="type">From 1 to 3, the most valuable. 0 hides the display.</param>
    public void RefreshDuoBaoInfo(int type, int count)
    {
        var isShown = type > 0 && count > 0;
        Host.SetActive(isShown);
        SetData(isShown ? count.ToString(CultureInfo.InvariantCulture) : "", CountColor);
        if (isShown && type <= _icons.Length)
            spriteChest!.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, _icons[^type]);
    }
}
