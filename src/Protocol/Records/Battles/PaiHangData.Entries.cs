/*
 * Unpacks a ranking's byte block into its entry list; a null block leaves the list untouched.
 */
namespace Server.Data;

public partial class PaiHangData
{
    /// <summary>Deserializes the entries.</summary>
    public void Init()
    {
        if (PaiHangListByte is { } packed)
            PaiHangList = DataHelper.BytesToObject<List<PaiHangItemData>>(packed, 0, packed.Length);
    }
}
