using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>Normalizes names by their look, so that no player can take a name that looks like another player's.</summary>
internal static class Homoglyphs
{
    /// <summary>Groups of letters that look like the first of the group. Capitals are listed only if they look like another letter than
    /// their small form does. Accents are visible, so "é" differs from "e".</summary>
    private const string LookalikeGroups =
        "aаɑαᴀᎪꓮ bвьƅʙΒᏴᏏꓐ cсϲςᴄⅽᏟꓚ dԁᴅⅾᎠꓓ đÐ eеεᴇ℮ℯᎬꓰ fꜰꓝ gɡցԍɢᏀꓖ hнһհʜΗᎻꓧ il1іιɩɪıİӏǀⅰⅼℓʟլ丨Ꮮꓡꓲןוꞁ jјϳյᴊᎫꓙ kкκᴋᏦꓗ mмᴍⅿΜᎷꓟ nпπոɴΝꓠ "
        + "oо0οօᴏ〇○◯ꓳ pрρᴘᏢꓑ qԛզ rгΓʀᎡꓣ sѕꜱՏᏚꓢ tтτᴛᎢꓔ uսυᴜꓴ vνѵᴠⅴᏙꓦ wԝѡωᴡᎳꓪ xхχⅹꓫ yуүγʏΥᎩꓬ zᴢΖᏃꓜ 3зӡ æӕ əәǝ "
        + "áά èѐ éέ ëё íί ïїϊ óό öӧ äӓ ăӑ çҫ -‐‑‒–—―−ー一 '’‘ʼ′`´ʹ ·•・∙‧ 口ロ 力カ 工エ 二ニ 夕タ 卜ト 八ハ へヘ べベ ぺペ りリ";

    /// <summary>Invisible characters that Unicode counts as letters or marks.</summary>
    private const string Blank = "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u2800\u3164\uFFA0\uFFFC";

    private const char FirstWide = '！', LastWide = '～';
    private const int Widened = FirstWide - '!';

    private static readonly Dictionary<char, char> Plain = LookalikeGroups.Split(' ')
        .SelectMany(static group => group.Select(letter => (letter, group[0]))).ToDictionary();

    /// <summary>Returns the same text for all names that look alike. In small print "rn" looks like "m", and "vv" like "w".</summary>
    public static string Normalize(string name) => string.Concat(name.Where(static letter => !IsInvisible(letter)).Select(LookalikeOf))
        .Replace("rn", "m", StringComparison.Ordinal).Replace("vv", "w", StringComparison.Ordinal);

    /// <summary>Converts full-width letters and signs to those of ASCII.</summary>
    public static char ToNarrow(char letter) => letter is >= FirstWide and <= LastWide ? (char)(letter - Widened) : letter;

    public static bool IsInvisible(char letter) => Blank.Contains(letter) || letter is >= '\uFE00' and <= '\uFE0F'
        || char.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.Control;

    private static char LookalikeOf(char letter)
    {
        letter = ToNarrow(letter);
        var small = char.ToLowerInvariant(letter);
        foreach (var form in (ReadOnlySpan<char>)[letter, small, char.ToUpperInvariant(letter)])
            if (Plain.TryGetValue(form, out var plain)) return plain;
        return small;
    }
}
