/*
 * Keeps up to eight names and eight flags above characters, stored by role ID in two dictionaries.
 * The Add methods take the character's transform as anchor and set up the widget; OnLateUpdate
 * then moves the widgets to the anchors' screen positions and notes the roles whose anchor or
 * character is gone. Those roles are released after both loops. Name labels are borrowed from the
 * HUDTextRoot pool and go back there, while flags are created here and destroyed on release.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Names and flags that scripts show above single characters, in addition to the normal nameplate. They are removed when the
/// character leaves the map.</summary>
public sealed class GuardInfoManager : Behaviour
{
    /// <summary>
    /// Applies to names and flags separately, so eight names do not stop a flag from being added.
    /// </summary>
    private const int MaxCount = 8;

    private readonly Dictionary<int, GuardInfoDisplay> _names = [];
    private readonly Dictionary<int, GuardFlagDisplay> _flags = [];
    private readonly List<int> _departedRoles = [];

    /// <summary>The name above one character.</summary>
    public sealed class GuardInfoDisplay
    {
        public int roleID;
        public Transform? anchor;
        public UILabel? nameLabel;
    }

    /// <summary>The flag above one character.</summary>
    public sealed class GuardFlagDisplay
    {
        public int roleID;
        public Transform? anchor;
        public UISprite? Flag;
    }

    /// <summary>
    /// Read when a name is added, so a change does not reach names already shown.
    /// </summary>
    public int fontSize = 16;
    public Color fontColor = Color.White;

    /// <summary>Created on first use. Null while there is no UI.</summary>
    public static GuardInfoManager? Instance => HUDTextRoot.go?.GetOrAddComponent<GuardInfoManager>();

    /// <summary>Shows the character's name. The characters \n start a new line.</summary>
    public void AddGuardInfo(GSprite? sprite) =>
        AddGuardInfo(sprite, (sprite?.DisplayName ?? "").Replace("\\n", "\n", StringComparison.Ordinal));

    /// <summary>Shows a name. An existing name stays until it is released.</summary>
    public void AddGuardInfo(GSprite? sprite, string name)
    {
        if (sprite?.CurrTrans is not { } transform || _names.ContainsKey(sprite.RoleID) || _names.Count >= MaxCount)
            return;
        // A pooled label keeps the text, size and colour of its last use, so all three are set
        // again below.
        var label = HUDTextRoot.Instance!.GetLabel(Transform);
        (label.text, label.fontSize, label.color) = (name, fontSize, fontColor);
        _names[sprite.RoleID] = new GuardInfoDisplay { roleID = sprite.RoleID, anchor = transform, nameLabel = label };
    }

    public void AddGuardFlag(int roleID, string flagImg) => AddGuardFlag(ObjectsManager.FindSprite(roleID), flagImg);

    /// <summary>Shows a flag, which is a sprite of the nameplate atlas.</summary>
    public void AddGuardFlag(GSprite? sprite, string flagImg)
    {
        if (sprite?.CurrTrans is not { } transform || _flags.ContainsKey(sprite.RoleID) || _flags.Count >= MaxCount)
            return;
        var flag = UITools.AddChild<UISprite>(Host, "Flag");
        flag.atlas = CanvasAtlasManager.Instance.GetAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas);
        flag.spriteName = flagImg;
        flag.MakePixelPerfect();
        _flags[sprite.RoleID] = new GuardFlagDisplay { roleID = sprite.RoleID, anchor = transform, Flag = flag };
    }

    public void ReleaseByRoleID(int roleID)
    {
        if (_names.GetValueOrDefault(roleID) is { } name) ReleaseGuardInfo(name);
        ReleaseGuardFlag(roleID);
    }

    public void ReleaseGuardInfo(GuardInfoDisplay name)
    {
        // Compares the object, not just the role ID: a handle released earlier must not remove a
        // newer name of the same role. A second release of one handle ends here too.
        if (_names.GetValueOrDefault(name.roleID) != name)
            return;
        _names.Remove(name.roleID);
        HUDTextRoot.Instance?.ReleaseLabel(name.nameLabel!);
        name.anchor = null;
        name.nameLabel = null;
    }

    public void ReleaseGuardFlag(int roleID)
    {
        if (_flags.GetValueOrDefault(roleID) is { } flag) ReleaseGuardFlag(flag);
    }

    public void ReleaseGuardFlag(GuardFlagDisplay flag)
    {
        if (_flags.GetValueOrDefault(flag.roleID) != flag)
            return;
        _flags.Remove(flag.roleID);
        Destroy(flag.Flag?.Host);
        flag.anchor = null;
        flag.Flag = null;
    }

    protected override void OnLateUpdate()
    {
        foreach (var name in _names.Values) Place(name.roleID, name.anchor, name.nameLabel!, 3);
        foreach (var flag in _flags.Values) Place(flag.roleID, flag.anchor, flag.Flag!, 5);
        // Released after the loops, so that the dictionaries do not change during enumeration. A
        // role with both a name and a flag can be listed twice; the second release finds nothing
        // to do.
        foreach (var role in _departedRoles) ReleaseByRoleID(role);
        _departedRoles.Clear();
    }

    /// <summary>
    /// The height is added to the anchor's world position, so a flag at 5 sits over a name at 3.
    /// </summary>
    private void Place(int role, Transform? anchor, UIWidget shown, float height)
    {
        if (!anchor.Exists() || ObjectsManager.FindSprite(role) == null) _departedRoles.Add(role);
        else UIFollowTarget.PlaceOnScreen(shown.Transform, anchor.Position + new Vector3(0, height, 0), Global.MainCamera, Global.UICamera,
            0);
    }
}
