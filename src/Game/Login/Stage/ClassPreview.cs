using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A hero on a pillar with the starting equipment of his occupation; or his statue, which disappears when it comes to
/// life.</summary>
public sealed class ClassPreview : Behaviour
{
    private const string StatuePose = "D_UIStand";
    private const string Greeting = "T_huanhu";

    private static Texture2D? _stoneTexture;

    public int Occupation, Sex;
    public bool IsStatue;

    /// <summary>The hero's name, on which his hair depends.</summary>
    public string HeroName
    {
        get;
        set
        {
            field = value;
            if (_body.Exists()) Hair.Apply(_body, value);
        }
    } = "";

    /// <summary>Whether the statue has come to life and is hidden. This can happen before its body is loaded.</summary>
    public bool IsAlive
    {
        get;
        set
        {
            field = value;
            if (_body.Exists()) _body.SetActive(!value);
        }
    }

    private SceneObject? _body;
    private bool _isLoading;

    /// <summary>Adds weapons and wings to a body, and starts its animations.</summary>
    public static void Dress(SceneObject body, RoleLoaderData data, bool greets = false)
    {
        EngineUtils.ReplaceLayerInChildren(body, Layers.ByName("Leader"));
        Global.ParseWingsGoodsDataInfo(data.wingData, out var wings, out var back, data.occupation);
        if (wings != null || data.wingData?.WingResouce is { Length: > 0 })
            _ = new WingsResLoader(
                new WingsLoadData { parent = body, data = wings, WingResName = data.wingData?.WingResouce, hangPointName = back },
                static (request, equipment) => Attach(equipment, request.parent!, request.hangPointName, 1));
        var weapons = LoadWeapons(body, data, AttachWeapons);
        var sex = data.roleSex == 0 ? "M_" : "W_";
        var actions = body.GetOrAddComponent<PlayRoleActions>();
        actions.StandName = UIHelper.GetStandClip(body, data.occupation, data.roleSex, weapons);
        actions.AttackName = greets ? sex + Greeting : "";
        actions.Occupation = data.occupation;
        actions.roleSex = data.roleSex;
        if (!SystemSettingData.CloseLoginBGMusic) actions.attackSound = RoleSelector.GetOccupationSound(data.occupation, data.roleSex);
    }

    protected override void OnEnabled()
    {
        if (_isLoading)
            return;
        _isLoading = true;
        _ = new RoleResLoader(new RoleLoaderData
        {
            goodsDataList = ClassInfo.GetStartingGear(Occupation),
            skeletonName = Global.GetSkeletonNameByOccupation(Occupation, Sex),
            occupation = Occupation,
            roleSex = Sex,
            hideEffect = true,
        }, OnBodyLoaded);
    }

    protected override void OnDestroyed() => ManagedObject.RemoveObject(_body);

    private void OnBodyLoaded(RoleLoaderData data, SceneObject? body)
    {
        if (!body.Exists())
            return;
        if (!this.Exists())
        {
            ManagedObject.RemoveObject(body);
            return;
        }
        _body = body;
        body.Transform.SetParent(Transform, keepWorld: false);
        body.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        body.SetActive(true);
        Hair.Apply(body, HeroName);
        if (IsStatue)
        {
            Petrify(body, data);
            // Load the weapons in advance, but hide them on the statue. If they were loaded when it comes to life, the hero would greet
            // with an empty hand.
            LoadWeapons(body, data, static (request, weapons) => weapons?.ForEach(weapon =>
            {
                weapon.OrNull()?.SetActive(false);
                weapon.OrNull()?.Transform.SetParent(request.parent!.Transform);
            }));
        }
        else Dress(body, data, greets: true);
        body.SetActive(!IsAlive);
    }

    /// <summary>Gives the body a texture of stone and stops it in one pose.</summary>
    private static void Petrify(SceneObject body, RoleLoaderData data)
    {
        _stoneTexture = _stoneTexture.OrNull() ?? new Texture2D(1, 1, [0xB4, 0xA8, 0x96, 0xFF]) { Name = "stone" };
        foreach (var renderer in body.GetComponentsInChildren<Renderer>(includeInactive: true))
            renderer.SharedMaterials = renderer.SharedMaterials.ConvertAll(static material =>
            {
                if (material == null) return null;
                var stone = new Material(material);
                stone.SetTexture("_MainTex", _stoneTexture);
                return stone;
            });
        if (body.GetComponentInChildren<Animator>(includeInactive: true) is not { } animator)
            return;
        animator.Play((data.roleSex == 0 ? "M_" : "W_") + StatuePose, data.occupation * 0.3f);
        animator.Evaluate(0);
        animator.Enabled = false;
    }

    /// <summary>Loads the weapons for a body.</summary>
    private static List<GoodsData> LoadWeapons(SceneObject body, RoleLoaderData data, OnWeaponLoadComplete onLoaded)
    {
        var weapons = new List<GoodsData>();
        var hands = new List<string>();
        var safeHands = new List<string>();
        Global.ParseWeaponGoodsDataInfo(data.goodsDataList, weapons, hands, safeHands, data.occupation);
        UIGlobal.ProcessNoWeapon(weapons, hands, safeHands, data.occupation);
        if (weapons.Count > 0)
            _ = new WeaponResLoader(new WeaponLoadData
            {
                parent = body,
                dataList = weapons,
                hangPointList = hands,
                roleSex = data.roleSex,
                occupation = data.occupation,
                roleEquipData = data.RoleEquipDir
            }, onLoaded);
        return weapons;
    }

    private static void AttachWeapons(WeaponLoadData data, List<SceneObject?>? weapons)
    {
        for (var i = 0; i < weapons?.Count; i++)
        {
            // The weapons of a woman may be smaller.
            var goods = data.dataList![i].GoodsID;
            var scale = 1.0;
            if (data.roleSex == 1)
            {
                if (ConfigGoods.GetGoodsXmlNodeByID(goods) is { } row) scale = row.ScaleRate;
                else OBDebug.LogError("Goods 表里没有配ID：" + goods);
            }
            Attach(weapons[i], data.parent!, data.hangPointList![i], (float)scale);
        }
    }

    /// <summary>Attaches weapons or wings to a node of the body. Releases them if the body has no such node.</summary>
    private static void Attach(SceneObject? equipment, SceneObject body, string hangPoint, float scale)
    {
        if (!equipment.Exists())
            return;
        if (!body.Exists() || EngineUtils.FindGameObjectByName(body, hangPoint) is not { } point)
        {
            ManagedObject.RemoveObject(equipment);
            return;
        }
        equipment.SetActive(true);
        equipment.Transform.SetParent(point.Transform, keepWorld: false);
        equipment.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, new Vector3(scale <= 0 ? 1 : scale));
        EngineUtils.ReplaceLayerInChildren(equipment, body.Layer);
    }
}
