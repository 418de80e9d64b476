using System.Collections;

namespace Dawnmere.Game;

/// <summary>The pictures with which the game starts in one shop's edition.</summary>
public sealed class FlashImagVO
{
    public int ID;
    public string ServiceID = "", Logo = "", LogoBG = "", LogoSmall = "";
}

/// <summary>Each shop's edition may start with pictures of its own.</summary>
public static class ConfigFlashImage
{
    public const string FlashImageXML = "FlashImage.xml";

    public static readonly Dictionary<string, FlashImagVO> FlashImageDic = [];

    /// <summary>Reads the table once. The action is called in any case.</summary>
    public static IEnumerator InitFlashImageVO(Action? onComplete)
    {
        if (FlashImageDic.Count == 0)
        {
            using var request = WebRequest.Get(PathUtils.WebPath(FlashImageXML));
            yield return request;
            foreach (var row in XElement.Parse(request.Bytes)?.ElementsList("Infos") ?? [])
                FlashImageDic[row.GetAttributeStr("SeviceID")] = new FlashImagVO
                {
                    ID = row.GetAttributeInt("ID", -1),
                    ServiceID = row.GetAttributeStr("SeviceID"),
                    Logo = row.GetAttributeStr("Logo"),
                    LogoBG = row.GetAttributeStr("LogoBG"),
                    LogoSmall = row.GetAttributeStr("LogoSmall"),
                };
        }
        onComplete?.Invoke();
    }
}
