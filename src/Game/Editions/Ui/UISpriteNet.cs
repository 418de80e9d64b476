using System.Collections;

namespace Dawnmere.Game;

/// <summary>Shows a sprite of an atlas that was downloaded while the game ran.</summary>
public class UISpriteNet : Behaviour
{
    public string AtlasName = "", SpriteName = "";
    public UISprite? SpriteObj;

    /// <summary>Looks for the atlas whenever it is shown.</summary>
    public bool IsAutoRefresh;

    [NotSerialized] public bool IsGray;

    public void Refresh()
    {
        if (!SpriteObj.Exists() || NetAtlasManager.GetAtlas(AtlasName) is not { } atlas)
            return;
        (SpriteObj.spriteName, SpriteObj.atlas) = (SpriteName, atlas);
    }

    public void SetGray(bool isGray)
    {
        IsGray = isGray;
        if (SpriteObj.Exists())
            SpriteObj.GrayScale = isGray;
    }

    public IEnumerator SetGrayAsync(bool isGray)
    {
        yield return new WaitForSeconds(1);
        SetGray(isGray);
    }

    protected override void OnCreated() => SpriteObj = SpriteObj.OrNull() ?? GetComponent<UISprite>();

    protected override void OnEnabled()
    {
        if (IsAutoRefresh)
            Refresh();
    }
}
