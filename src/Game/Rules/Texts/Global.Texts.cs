using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace ZaVidaRideva.GameEngine.Logic;

// Small text functions: masks, colours, names and guild posts.
public static partial class Global
{
    private const int NpcNameOffset = 2130706432;

    /// <summary>Writes the value over the end of the mask: "0000" and 12 give "0012".</summary>
    public static string FormatStr(string mask, string value) => mask.Length > value.Length ? mask[..^value.Length] + value : value;

    public static string FormatStr(string mask, int value) => FormatStr(mask, value.ToString());

    public static string FormatStr(string mask, double value) => FormatStr(mask, value.ToString());

    /// <summary>Joins pairs of colour and text.</summary>
    public static string GetColorStringForText(params object[] _args)
    {
        if (_args is [string[] texts])
            _args = texts;
        var joined = new StringBuilder();
        for (var i = 0; i + 1 < _args.Length; i += 2)
            joined.Append('[').Append(_args[i]).Append(']').Append(_args[i + 1]).Append("[-]");
        return joined.ToString();
    }

    /// <summary>Returns the name of a post in a guild.</summary>
    public static string GetBHZhiWu(int bhZhiWu) => GetLang(bhZhiWu switch
    {
        1 => "会长",
        2 => "副会长",
        3 => "长老",
        4 => "精英",
        _ => "成员",
    });

    public static string FormatBangHuiName(int zoneID, string bangHuiName) => bangHuiName;

    /// <summary>Returns the name of an NPC in the scene. The offset keeps NPCs apart from characters.</summary>
    public static string GetNPCName(int npcID) => "Role_" + (npcID + NpcNameOffset);

    /// <summary>Returns the texts for accounts that may not log in, by the result of the login.</summary>
    public static Dictionary<int, string> GetJinDeng()
    {
        var contact = CustomServiceQQ.Length < 2 ? "xxxxxxxx" : CustomServiceQQ;
        return new Dictionary<int, string>
        {
            [-1] = Text("您的账号存在[ff0000]异常情况[-]，不能登录，如有疑问请联系客服[17e43f]QQ:{0}[-]咨询！"),
            [-2] = Text("您的账号为[ff0000]黑名单账户[-]，不能登录，如有疑问请联系客服[17e43f]QQ:{0}[-]咨询！"),
            [-3] = Text("您的账号处[ff0000]封号状态[-]，不能登录，如有疑问请联系客服[17e43f]QQ:{0}[-]咨询！"),
            [-4] = Text("您的账号已被[ff0000]永久封停[-]，不能登录，如有疑问请联系客服[17e43f]QQ:{0}[-]咨询！"),
            [-5] = Text("您的账号设备存在[ff0000]异常情况[-]，不能登录，如有疑问请联系客服[17e43f]QQ:{0}[-]咨询！"),
        };

        string Text(string source) => substitute(GetLang(source), contact);
    }

    /// <summary>Joins texts. Each one follows its colour.</summary>
    public static string GetColorStringForUIText(params string[] coloursAndTexts) =>
        string.Concat(coloursAndTexts.Chunk(2).Select(static pair => Colors.Bracket(pair[0], pair.ElementAtOrDefault(1) ?? "")));

    /// <summary>Shows a floating text for a gain. Only text, colours and position are used; the other parameters are kept for the
    /// scripts.</summary>
    public static void ShowTextForExpOrGold(
        Color ColorTop, Color ColorBottom, string text, float moveTicks, Vector3 initPosition, float offsetX, float fontSize) =>
        GainInfoManager.Instance.OrNull()?.ShowText(text, ColorTop, ColorBottom, initPosition);

    public static string GetModelEffectResNameByID(int modelID) =>
        GetXElement(GetGameResXml(GAME_CONFIG_UI_MODEL_FILE), "Mod", "ID", modelID.ToString())?.GetAttributeStr("Effect") ?? "";

    /// <summary>Decodes the text behind leading bytes that are not ASCII, such as a byte-order mark.</summary>
    public static string GetUTF8StringFromBytes(byte[] bytes)
    {
        var start = Array.FindIndex(bytes, static value => value < 0x80);
        return start < 0 ? "" : Encoding.UTF8.GetString(bytes, start, bytes.Length - start);
    }
}
