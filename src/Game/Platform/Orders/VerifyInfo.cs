using System.Globalization;
using Vrel.Xml;

namespace Dawnmere.Game;

/// <summary>A purchase in the phone's own store that the pay server has not confirmed yet.</summary>
public sealed class VerifyInfo : IXmlSerializable
{
    /// <summary>Stands for a value that the store has not sent yet.</summary>
    public const string NoData = "NULLDATA";

    /// <summary>The store's receipt.</summary>
    public byte[] verifyData = [];

    public int money;
    public string verNum = "", TransID = "", countryCode = "", currencyCode = "";

    /// <summary>-1 if the purchase is not confirmed.</summary>
    public int verifyState = -1;

    /// <summary>Creates an order without a receipt.</summary>
    public static VerifyInfo CreateWithoutReceipt(int money) => new()
    {
        verifyData = Convert.FromBase64String(NoData),
        money = money,
        verNum = NoData,
        TransID = NoData,
        countryCode = NoData,
        currencyCode = NoData,
    };

    public string Receipt => Convert.ToBase64String(verifyData);

    public bool HasReceipt => verifyData.Length > 0 && Receipt != NoData;

    public void WriteXml(StringWriter writer)
    {
        foreach (var text in new[] { TransID, verNum, countryCode, currencyCode, FormatNumber(money), FormatNumber(verifyState), Receipt })
            writer.Write(text.ReplaceLineEndings(" ") + '\n');
    }

    /// <exception cref="FormatException">The text is invalid.</exception>
    public void ReadXml(StringReader reader)
    {
        TransID = Line();
        verNum = Line();
        countryCode = Line();
        currencyCode = Line();
        money = int.Parse(Line(), CultureInfo.InvariantCulture);
        verifyState = int.Parse(Line(), CultureInfo.InvariantCulture);
        verifyData = Convert.FromBase64String(Line());

        string Line() => reader.ReadLine() ?? throw new FormatException("a stored order is incomplete: a line is missing");
    }

    private static string FormatNumber(int value) => value.ToString(CultureInfo.InvariantCulture);
}
