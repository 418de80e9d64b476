/*
 * Carries the three numbers of a wallet payment and supplies its own text for an unknown field
 * number, such as "error!!!4" for 4.
 */
namespace Dawnmere.Protocol;

/// <summary>Request to pay from the wallet.</summary>
public class WalletChargeReq : ProtoMessage, IMessageFields
{
    public int iMoney;
    public int iProductId;
    public int iZhiGouId;

    string IMessageFields.UnknownField(int number) => "error!!!" + number;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref iMoney);
        fields.Int(2, ref iProductId);
        fields.Int(3, ref iZhiGouId);
    }
}
