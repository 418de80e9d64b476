using System.Collections;

namespace Dawnmere.Game;

/// <summary>Draws the characters of the first screens and of the first gains before they are needed.</summary>
public class FontControl : Behaviour
{
    /// <summary>Of most texts, and of what floats up when a hero gains something.</summary>
    public UIFont? droidFont, gameFont;

    /// <summary>Stands there for the first frame only.</summary>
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
