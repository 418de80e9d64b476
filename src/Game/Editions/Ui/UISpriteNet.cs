using System.Collections;

namespace Dawnmere.Game;

/// <summary>Shows a sprite from an atlas that was downloaded at runtime.</summary>
public class UISpriteNet : Behaviour
{
    public string AtlasName = "", SpriteName = "";
    public UISprite? SpriteObj;

    /// <summary>Looks up the atlas each time the object is shown.</summary>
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
