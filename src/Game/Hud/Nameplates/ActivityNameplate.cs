using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A small display of an activity over a role: a few words and a picture.</summary>
public abstract class ActivityNameplate : Behaviour
{
    public BatchesText? textName;
    public BatchesSprite? spriteChest;

    /// <summary>The room that its picture needs.</summary>
    public Vector2 iconSize;

    /// <summary>With its words, which stand below the picture or beside it.</summary>
    internal virtual Vector2 Size => new(Math.Max(iconSize.X, textName!.size.X), iconSize.Y + textName.size.Y);

    public void SetData(string text, Color color) => (textName!.text, textName.color) = (text, color);
}

/// <summary>When the chest of a dead boss can be dug out.</summary>
public sealed class BossWaJueHead : ActivityNameplate;

/// <summary>When there is ore again.</summary>
public sealed class YeWaiCaiKuangHead : ActivityNameplate;

/// <summary>How many treasure chests of a kind somebody carries.</summary>
public sealed class DuoBaoBoxHead : ActivityNameplate
{
    private static readonly Color CountColor = UITools.ParseColor("7FDB78");

    /// <summary>The best chest first.</summary>
    private readonly string[] _icons = ["dbqb_baoxiang1", "dbqb_baoxiang2", "dbqb_baoxiang3"];

    internal override Vector2 Size => iconSize;

    /// <summary>Kinds count from 1, the best is 3. Without a chest there is nothing to see.</summary>
    public void RefreshDuoBaoInfo(int type, int count)
    {
        var isShown = type > 0 && count > 0;
        Host.SetActive(isShown);
        SetData(isShown ? count.ToString(CultureInfo.InvariantCulture) : "", CountColor);
        if (isShown && type <= _icons.Length)
            spriteChest!.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, _icons[^type]);
    }
}
