using System.Collections;

namespace Dawnmere.Game;

/// <summary>Splash images of one edition.</summary>
public sealed class FlashImagVO
{
    public int ID;
    public string ServiceID = "", Logo = "", LogoBG = "", LogoSmall = "";
}

/// <summary>Splash images, by edition.</summary>
public static class ConfigFlashImage
{
    public const string FlashImageXML = "FlashImage.xml";

    public static readonly Dictionary<string, FlashImagVO> FlashImageDic = [];

    /// <summary>Loads the table once. Calls <paramref name="onComplete"/> in any case.</summary>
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
