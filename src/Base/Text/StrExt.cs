using System.Text;

namespace Dawnmere.Base;

/// <summary>Formats short texts with up to four values without boxing numbers. The result may have up to 1024 characters. The format is
/// described at <see cref="StringBuilderExtensions.ConcatFormat{A,B,C,D}"/>.</summary>
public static class StrExt
{
    [ThreadStatic]
    private static StringBuilder? s_Global;

    public static string Format<A>(string format, A a) => Format(format, a, 0, 0, 0);

    public static string Format<A, B>(string format, A a, B b) => Format(format, a, b, 0, 0);

    public static string Format<A, B, C>(string format, A a, B b, C c) => Format(format, a, b, c, 0);

    public static string Format<A, B, C, D>(string format, A a, B b, C c, D d)
    {
        var builder = s_Global ??= new StringBuilder(256, 1024);
        return builder.Clear().ConcatFormat(format, a, b, c, d).ToString();
    }
}
