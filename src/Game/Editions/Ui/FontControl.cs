using System.Collections;

namespace Dawnmere.Game;

/// <summary>Rasterizes the characters of the first windows and of gain texts before they are needed.</summary>
public class FontControl : Behaviour
{
    /// <summary>The fonts for most texts and for floating gain texts.</summary>
    public UIFont? droidFont, gameFont;

    /// <summary>A label that is only visible in the first frame.</summary>
    public UILabel? cacheLabel;

    public void CacheFont()
    {
        var texts = droidFont.OrNull() ?? UIFont.Default;
        var gains = gameFont.OrNull() ?? UIFont.Default;
        FontCharacters.CacheFontCharacters(texts, gains);
        texts.RequestCharactersInTexture("1234567890:", 17);
        gains.RequestCharactersInTexture(Global.GetLang("经验") + Global.GetLang("金币") + " +-1234567890", 16);
    }

    protected override void OnStarted() => StartTask(DropLabel());

    private IEnumerator DropLabel()
    {
        yield return WaitForEndOfFrame.Instance;
        if (cacheLabel.Exists())
            UITools.Destroy(cacheLabel.Host);
    }
}
