using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What a name looks like at a glance: two names of the same look count as the same.</summary>
internal static class Homoglyphs
{
    /// <summary>Each group looks like its first letter. Capitals stand here only where they look like another letter than the small ones do; marks over
    /// a letter are seen, so "é" is no "e".</summary>
    private const string Alike =
        "aаɑαᴀᎪꓮ bвьƅʙΒᏴᏏꓐ cсϲςᴄⅽᏟꓚ dԁᴅⅾᎠꓓ đÐ eеεᴇ℮ℯᎬꓰ fꜰꓝ gɡցԍɢᏀꓖ hнһհʜΗᎻꓧ il1іιɩɪıİӏǀⅰⅼℓʟլ丨Ꮮꓡꓲןוꞁ jјϳյᴊᎫꓙ kкκᴋᏦꓗ mмᴍⅿΜᎷꓟ nпπոɴΝꓠ "
        + "oо0οօᴏ〇○◯ꓳ pрρᴘᏢꓑ qԛզ rгΓʀᎡꓣ sѕꜱՏᏚꓢ tтτᴛᎢꓔ uսυᴜꓴ vνѵᴠⅴᏙꓦ wԝѡωᴡᎳꓪ xхχⅹꓫ yуүγʏΥᎩꓬ zᴢΖᏃꓜ 3зӡ æӕ əәǝ "
        + "áά èѐ éέ ëё íί ïїϊ óό öӧ äӓ ăӑ çҫ -‐‑‒–—―−ー一 '’‘ʼ′`´ʹ ·•・∙‧ 口ロ 力カ 工エ 二ニ 夕タ 卜ト 八ハ へヘ べベ ぺペ りリ";

    /// <summary>Letters without a picture, which count as such all the same.</summary>
    private const string Blank = "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u2800\u3164\uFFA0\uFFFC";

    private const char FirstWide = '！', LastWide = '～';
    private const int Widened = FirstWide - '!';

    private static readonly Dictionary<char, char> Plain = Alike.Split(' ').SelectMany(static group => group.Select(letter => (letter, group[0]))).ToDictionary();

    /// <summary>In small print "rn" is an "m", and "vv" a "w".</summary>
    public static string Of(string name) => string.Concat(name.Where(static letter => !IsUnseen(letter)).Select(PlainOf))
        .Replace("rn", "m", StringComparison.Ordinal).Replace("vv", "w", StringComparison.Ordinal);

    /// <summary>Wide letters and marks as everybody has them on his keyboard.</summary>
    public static char Narrow(char letter) => letter is >= FirstWide and <= LastWide ? (char)(letter - Widened) : letter;

    public static bool IsUnseen(char letter) => Blank.Contains(letter) || letter is >= '\uFE00' and <= '\uFE0F'
        || char.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.Control;

    private static char PlainOf(char letter)
    {
        letter = Narrow(letter);
        var small = char.ToLowerInvariant(letter);
        foreach (var form in (ReadOnlySpan<char>)[letter, small, char.ToUpperInvariant(letter)])
            if (Plain.TryGetValue(form, out var plain)) return plain;
        return small;
    }
}
