using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows numbers over those who are hit, healed or missed. A few serve all: in a burst the oldest gives way.</summary>
public sealed partial class DamageInfoManager : Behaviour
{
    public const int Miss = 10003;

    /// <summary>As caster: the player's hero has a heavy wound. It moves as the table says, but in the colour of all his wounds: else he would take it for
    /// a lucky blow of his own.</summary>
    internal const int CriticalWound = 2;

    private const int MaxNumbers = 20;
    private const int HitStyle = 1;
    private const int OwnDamageStyle = 2;
    private const int MissStyle = 7;
    private const int WoundStyle = 8;
    private const string Template = "UIResources/Prefabs/UI/Damage/DmgInfo.prefab";
    private const string HitClip = "shanghaishuzi_PuGong";
    private const string OwnDamageClip = "ShangHaiShuZi_DiaoXue";
    private const string MissClip = "shanghaishuzi_miss";

    /// <summary>Numbers that come to the same place at once stand above and below it.</summary>
    private const double SamePositionWindow = 0.01;
    private const float VerticalShift = 0.6f;

    /// <summary>How numbers look, by their number in the table of damage kinds.</summary>
    public List<DamageNumberStyle> fonts = [];

    /// <summary>How numbers move; they stay as long as their clip takes.</summary>
    public List<AnimationClip> anims = [];

    private static readonly string[] Elements = ["wx_jiaobiao_jin", "wx_jiaobiao_mu", "wx_jiaobiao_shui", "wx_jiaobiao_huo",
        "wx_jiaobiao_tu"];

    private readonly List<DmgInfoDisplay> _shown = [];
    private readonly List<DmgInfoDisplay> _free = [];
    private (Vector3 Place, double Time) _lastNumber;
    private bool _shiftsDown;

    private static DamageInfoManager? _instance;

    /// <summary>Comes with the first number; null while there is no interface.</summary>
    public static DamageInfoManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                HUDRootPanelMgr.Instance?.LoadDamageInfoManager();
            return _instance.OrNull();
        }
    }

    /// <summary>Shows a number at a place of the world. The kind is a row of the damage table or <see cref="Miss"/>; the caster is 1 for a
    /// plain hit, -1 for one on the player's own side, and else the table decides, with the sign -1 for none, 0 for minus, 1 for plus.</summary>
    public void AddDmgInfo(Vector3 worldPos, int info, int number, int plusPrefix, int casterType, int Yuan = 0, string YuanType = "")
    {
        if (Take() is not { } entry)
            return;
        var look = fonts.ElementAtOrDefault(HitStyle);
        var kind = "";
        var kindPlace = Vector3.Zero;
        var clip = HitClip;
        if (info == Miss) (look, clip) = (fonts.ElementAtOrDefault(MissStyle), MissClip);
        else if (casterType == -1) (look, clip) = (fonts.ElementAtOrDefault(OwnDamageStyle), OwnDamageClip);
        else if (casterType != 1) SetFontAndType(info, out look, out kind, out kindPlace, out clip);
        if (casterType == CriticalWound) look = fonts.ElementAtOrDefault(WoundStyle);
        if (number == 0) (kind, kindPlace) = ("", Vector3.Zero);
        entry.worldPos = IsOffset(worldPos, out var shift) ? worldPos - new Vector3(0, shift, 0) : worldPos;
        (entry.tempAnim, entry.endTime) = (clip, GetEndTime(clip));
        entry.SetContent(FormatNumber(info, number, plusPrefix, casterType), kind, kindPlace, GetWuXingSprName(Yuan), look ?? new DamageNumberStyle());
        entry.AvoidOverlap(_shown);
        _shown.Add(entry);
    }

    /// <summary>What the table of damage kinds says of one; an unknown one is a plain hit.</summary>
    public void SetFontAndType(int type, out DamageNumberStyle? font, out string kind, out Vector3 kindPlace, out string clip)
    {
        var row = ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(type);
        (font, kind, kindPlace, clip) = (fonts.ElementAtOrDefault(row?.UIFontIndex ?? HitStyle), Global.GetLang(row?.labType), row?.Pos
            ?? Vector3.Zero, row?.AnimName ?? HitClip);
    }

    /// <summary>Whether a number was shown at the same place a moment ago, and how far this one goes down for that.</summary>
    public bool IsOffset(Vector3 currPos, out float rand)
    {
        var isBeside = currPos == _lastNumber.Place && GameTime.RealTime - _lastNumber.Time <= SamePositionWindow;
        _lastNumber = (currPos, GameTime.RealTime);
        if (isBeside) _shiftsDown = !_shiftsDown;
        rand = !isBeside ? 0 : _shiftsDown ? -VerticalShift : VerticalShift;
        return isBeside;
    }

    public double GetEndTime(string clip) => GameTime.Time + (anims.Find(known => known.Name == clip)?.Length ?? 1);

    /// <summary>The sign of the first element that took part in a blow, by its bit.</summary>
    public static string GetWuXingSprName(int Yuan) => (Yuan & 31) == 0 ? "" : Elements[int.TrailingZeroCount(Yuan)];

    /// <summary>They belong to places of the land that the hero leaves: in the next one they would float over nobody.</summary>
    internal static void OnMapLeft()
    {
        foreach (var entry in _instance.OrNull()?._shown ?? []) entry.endTime = 0;
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnLateUpdate()
    {
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].endTime > GameTime.Time)
                _shown[i].UpdatePosition();
            else
            {
                _shown[i].Stop();
                _free.Add(_shown[i]);
                _shown.RemoveAt(i);
            }
    }

    protected override void OnDestroyed()
    {
        foreach (var entry in _shown.Concat(_free))
            GameLoader.Instance.UnLoad(entry.Host);
    }

    private static string FormatNumber(int info, int number, int sign, int caster) =>
        info == Miss || number == 0 ? Global.GetLang("未命中")
        : caster is 1 or -1 ? "-" + number
        : (sign switch { -1 => "", 0 => "-", _ => "+" }) + number;

    private DmgInfoDisplay? Take()
    {
        if (_free.Count > 0)
        {
            var free = _free[^1];
            _free.RemoveAt(_free.Count - 1);
            return free;
        }
        if (_shown.Count == MaxNumbers)
        {
            var oldest = _shown[0];
            _shown.RemoveAt(0);
            oldest.Stop();
            return oldest;
        }
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject made)
            return null;
        made.Transform.SetParent(Transform, keepWorld: false);
        return new DmgInfoDisplay(made.GetComponent<DmgInfo>()!);
    }
}
