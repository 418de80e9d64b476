using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

// Models of the characters on their pillars, with what they wear.
public sealed partial class RoleSelector
{
    /// <summary>Sounds of the occupations, for a man and a woman each.</summary>
    public static readonly string[] RoleShowSound =
        ["Select_M_ZS", "Select_W_ZS", "Select_M_FS", "Select_W_FS", "Select_M_GS", "Select_W_GS", "Select_M_LM", "Select_W_LM"];

    private readonly Dictionary<int, SceneObject> _roleModels = [];

    /// <summary>Loads one model after the other, so that no frame takes long.</summary>
    public IEnumerator LoadRoleModel()
    {
        for (var i = 0; i < Math.Min(_roles.Count, MaxRoles); i++)
        {
            if (_roles[i].Selector == null || _roleModels.ContainsKey(i))
                continue;
            yield return GetRoleUsingGoodsDataList(_roles[i].Selector, i);
            yield return null;
        }
    }

    /// <summary>Loads the model of a character with his equipment, and puts it on its pillar.</summary>
    public IEnumerator GetRoleUsingGoodsDataList(RoleData4Selector? record, int index)
    {
        if (record == null)
            yield break;
        var worn = GetWornItems(record);
        var wings = (WingData?)null;
        foreach (var id in record.ShiZhuangList ?? [])
        {
            var goods = ConfigShiZhuang.GetFshionVOByID(id)?.GoodsIDList.Select(ConfigGoods.GetGoodsXmlNodeByID)
                .LastOrDefault(item => item != null && CanWear(item.ToSex, item.ToOccupation));
            if (goods?.Categoriy is (int)ItemCategories.ShiZhuang_Cloth or (int)ItemCategories.ShiZhuang_Weapon)
                worn.Add(new GoodsData { GoodsID = goods.ID, Using = 1 });
            else if (goods?.Categoriy == (int)ItemCategories.ShiZhuang_ChiBang)
                wings = new WingData { GoodsId = goods.ID, Using = 1 };
        }
        yield return LoadRoleRes(record.Occupation, record.RoleSex, record.RoleName, worn, wings ?? Global.GetWornWings(worn),
            record.MyShieldData, record.RoleEquipDataDic, record.TaoZhuangIDs, index);

        bool CanWear(int sex, int occupation) =>
            (sex == -1 || sex == record.RoleSex) && (occupation == -1 || occupation == record.Occupation);
    }

    public IEnumerator LoadRoleRes(int occupation, int sex, string? roleName, List<GoodsData> goodsDataList, WingData? MyWingData,
        ShieldData? MyShieldData, Dictionary<int, RoleEquipData>? RoleEquipDir, Dictionary<int, byte>? TaoZhuangIDs, int roleIndex)
    {
        _ = new RoleResLoader(new RoleLoaderData
        {
            roleName = roleName ?? "",
            goodsDataList = goodsDataList,
            skeletonName = Global.GetSkeletonNameByOccupation(occupation, sex),
            occupation = occupation,
            roleSex = sex,
            wingData = MyWingData,
            MyShieldData = MyShieldData,
            RoleEquipDir = RoleEquipDir,
            TaoZhuangIDs = TaoZhuangIDs,
            Tag = roleIndex,
        }, OnRoleLoadCompleted);
        yield return null;
    }

    /// <summary>Puts every model back on its own pillar.</summary>
    public void ResetHeroPos()
    {
        foreach (var (index, model) in _roleModels) PutOnPillar(model, index);
    }

    /// <summary>Stops the sound of the selected character.</summary>
    public static void ClearLastRole() => KyAudioManager.Instance.AudioMixer.GetPlayer("Sign")?.Stop();

    public void OnRoleLoadCompleted(RoleLoaderData data, SceneObject? model)
    {
        if (!model.Exists())
            return;
        var index = (int)data.Tag!;
        // The panel may be closed, or the pillar may have a newer model.
        if (!this.Exists() || !RoleSceneMgr.Instance.SceneObj.Exists() || !_roleModels.TryAdd(index, model))
        {
            ManagedObject.RemoveObject(model);
            return;
        }
        PutOnPillar(model, index);
        ClassPreview.Dress(model, data);
        UIHelper.AddTaoZhuangEffect(data.TaoZhuangIDs, model);
        UpdateModelVisibility();
        Stage.SetHeroIsShow(index, false);
        Stage.SetCreateButtonIsShow(index, false);
    }

    internal static string GetOccupationSound(int occupation, int sex) => RoleShowSound.ElementAtOrDefault(occupation * 2 + sex) ?? "";

    private static void PlayOccupationSound(RoleSelectorListItem item)
    {
        ClearLastRole();
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound(GetOccupationSound(item.Occupation, item.Sex));
    }

    private static List<GoodsData> GetWornItems(RoleData4Selector record)
    {
        var occupation = ViceOccUtils.GetRoleCurrentOcc_RoleSelector(record);
        if (ViceOccUtils.GetRoleOriginalOcc_RoleSelector(record) != occupation)
            return ViceOccUtils.GetRoleViceOccGoodsList(occupation, record.viceOcc?.ViceGoods) ?? [];
        return (record.GoodsDataList ?? []).ConvertAll(static shown =>
        {
            var goods = shown.ToGoodsData(0);
            goods.Using = 1;
            return goods;
        });
    }

    private static void PutOnPillar(SceneObject model, int index)
    {
        if (Stage.StartCreater is not { } table)
            return;
        model.Transform.SetParent(table.creaters[index], keepWorld: false);
        model.Transform.SetLocal(new Vector3(0, 0, 0), Angles.FromEuler(90, 0, 0), Vector3.One);
    }

    /// <summary>Removes a model. Those behind it move up.</summary>
    private void RemoveModel(int index)
    {
        if (_roleModels.Remove(index, out var model)) ManagedObject.RemoveObject(model);
        for (var i = index + 1; i < MaxRoles; i++)
            if (_roleModels.Remove(i, out var next))
            {
                _roleModels[i - 1] = next;
                PutOnPillar(next, i - 1);
            }
        ShowPillars();
        UpdateModelVisibility();
    }

    /// <summary>Hides the model right behind the front one. Only its wings would be visible, and would seem to belong to the front
    /// one.</summary>
    private void UpdateModelVisibility(bool isTurning = false)
    {
        var front = _turntable.OrNull()?.CenterIndex ?? 0;
        var covered = isTurning || front >= _roles.Count ? -1 : (front + PillarCount / 2) % PillarCount;
        foreach (var (index, model) in _roleModels) model.OrNull()?.SetActive(Host.ActiveInHierarchy && index != covered);
    }
}
