using System.Diagnostics.CodeAnalysis;

namespace Server.Data;

public partial class RoleData
{
    private const int EquipSlotCount = 10;

    private List<int>? _otherFashions;

    [AllowNull]
    public List<int> OtherFashionList
    {
        get => _otherFashions ??= [];
        set => _otherFashions = value;
    }

    /// <summary>Returns the upgrades of an equipment slot. If a slot has none, creates them, but keeps them only for the first
    /// <see cref="EquipSlotCount"/> slots.</summary>
    public RoleEquipData GetRoleEquipPartDataDic(int slot)
    {
        if (roleEquipPartDataDic.TryGetValue(slot, out var equip)) return equip;
        equip = new RoleEquipData();
        if (slot is >= 0 and < EquipSlotCount) roleEquipPartDataDic[slot] = equip;
        return equip;
    }

    public void SetZuoQiInfo(ZuoQiInfo info) => (ZuoqiInfoDic ??= [])[info.Type] = info;

    /// <summary>Returns the selected mount of a type; its ID is -1 if there is none.</summary>
    public ZuoQiInfo GetZuoQiInfo(int type)
    {
        var infos = ZuoqiInfoDic ??= [];
        if (!infos.TryGetValue(type, out var info)) infos[type] = info = new ZuoQiInfo { Type = type, ID = -1 };
        return info;
    }

    public void UpdateHorseStar(long id, int star, int binding)
    {
        foreach (var horse in HorseDataList ?? [])
        {
            if (horse.Id != id) continue;
            horse.Forge_level = star;
            horse.Binding = binding;
        }
    }

    public int GetEquipTujianData(int id) => EquipTuJianDic?.GetValueOrDefault(id) ?? 0;

    public void SetEquipTujianData(int id, int value) => (EquipTuJianDic ??= [])[id] = value;
}
