/*
 * Keeps the labels, icons and life bar above a character in step with its properties. A changed
 * property goes through SetProperty to UpdateChildrenVisibility, where each UpdateWidget call
 * borrows a widget from HUDTextRoot, fills it or gives it back, and UpdateLayout then stacks what
 * is left. The widgets belong to _root, which OnCreated makes and which follows the character;
 * without it nothing is shown. A widget needs both Active, which the crowd limit controls, and
 * _isVisible, which follows the visibility events. The life bar is separate and changes only
 * through SetHPBar.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Nameplate for characters that scripts or the scenery add to the map. In large sieges only some are visible.</summary>
public sealed partial class RoleInfoDisplay : Behaviour
{
    /// <summary>
    /// Leader and Member are used as indexes into TeamIconURLs, so their order must match that
    /// array. None has no entry there and must be tested first.
    /// </summary>
    public enum TeamIconStyle { Leader, Member, None }

    private const string CostumeTable = "Config/Fashion.xml";
    private const string ImageExtension = ".png.lm";

    private static readonly Vector2 TeamSize = new(21, 16);
    private static readonly Vector2 TitleSize = new(200, 88);

    public string[] TeamIconURLs = ["team1" + ImageExtension, "team2" + ImageExtension];
    public string PKKingIconURL = "2001002" + ImageExtension, CityLordIconURL = "2001003" + ImageExtension;

    private Transform? _root;
    private UIFollowTarget? _follow;
    private UILabel? _name;
    private UILabel? _guild;
    private UILabel? _camp;
    private UITexture? _team;
    private UITexture? _achievement;
    private UITexture? _king;
    private UITexture? _lord;
    private UILifeBar? _life;
    private UITimer? _timer;
    /// <summary>
    /// Starts as true, so that the nameplate can appear before the first visibility event.
    /// </summary>
    private bool _isVisible = true;
    private bool _showsImages = true;
    /// <summary>
    /// Set when a widget is added or removed or the base height changes. UpdateLayout does nothing
    /// without it.
    /// </summary>
    private bool _needsLayout;
    private float _nameHeight;

    /// <summary>Whether only names and guilds are shown, without camps, icons, titles and life bars.</summary>
    public static bool IsOnlyShowName { get; set; }

    public bool Active
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (_follow.Exists())
            {
                _follow.Enabled = value;
                // The follower did not move while it was disabled, so it is placed at once, before
                // the widgets come back.
                if (value) _follow.ManualUpdate();
            }
            UpdateChildrenVisibility();
        }
    } = true;

    public string RoleName { get; set => SetProperty(ref field, value); } = "";
    public string GangName { get; set => SetProperty(ref field, value); } = "";
    public string ZhenYingName { get; set => SetProperty(ref field, value); } = "";
    public Color RoleNameColor { get; set => SetProperty(ref field, value); } = Color.White;
    public Color GangNameColor { get; set => SetProperty(ref field, value); } = Color.White;
    public Color ZhenYingNameColor { get; set => SetProperty(ref field, value); } = Color.White;
    public TeamIconStyle TeamIcon { get; set => SetProperty(ref field, value); } = TeamIconStyle.None;

    /// <summary>Title number in the costume table. Numbers below 2 show nothing.</summary>
    public int AchievementIcon { get; set => SetProperty(ref field, value); }
    public bool PKKingIcon { get; set => SetProperty(ref field, value); }
    public bool CityLordIcon { get; set => SetProperty(ref field, value); }

    /// <summary>Whether more than names is shown. False in large sieges, where there are too many players.</summary>
    public static bool CanShowHeadTitle() =>
        !IsOnlyShowName && Global.CurrentSceneUIClass is not (SceneUIClasses.LinHaiChengZhan or SceneUIClasses.WangDuChengZhan);

    /// <summary>Returns the image file of a title, or "" if the table does not contain it.</summary>
    public static string GetTittleNameById(int tittleId) =>
        XmlManager.GetXElement(XmlManager.GetGameResXml(CostumeTable), "Config", "ID", tittleId.ToString()) is { } row
            ? row.GetAttributeInt("Title", -1) + ImageExtension : "";

    /// <summary>Shows or hides all title images.</summary>
    public void SetImgVisibility(bool IsShow) => SetProperty(ref _showsImages, IsShow);

    /// <summary>Sets the height of the name above its default position, in interface units.</summary>
    public void SetInitialYOffset(float YPos)
    {
        _nameHeight = YPos;
        // UpdateLayout would return at once without this, because no widget has been added or
        // removed.
        _needsLayout = true;
        UpdateLayout();
    }

    /// <summary>
    /// Checks all conditions anew at each call, borrows the bar when it is first needed, and
    /// returns it when a call finds that it may no longer be shown.
    /// </summary>
    public void SetHPBar(bool HPOpen, float value)
    {
        var isShown = HPOpen && Active && _isVisible && CanShowHeadTitle() && _root.Exists();
        if (isShown && _life == null)
        {
            _life = HUDTextRoot.Instance!.GetHP(_root!);
            _life.Resize(60, 6);
        }
        else if (!isShown && _life.Exists())
        {
            HUDTextRoot.Instance?.ReleaseUIProgressBar(_life);
            _life = null;
        }
        if (_life == null)
            return;
        _life.fillAmount = value;
        // At zero the bar is only hidden, not returned, so a later call with a higher value can
        // show it again.
        _life.Host.SetActive(value > 0);
    }

    /// <summary>Shows a countdown in the name. Later calls are ignored while a countdown is running.</summary>
    /// <param name="endTime">As <see cref="DateTime.Ticks"/>.</param>
    public void NameTimeUpdate(long endTime)
    {
        if (_timer != null)
            return;
        _timer = new UITimer { TimerType = UITimerType.Countdown };
        _timer.OnTimerTextChange = (_, args) =>
        {
            // The label goes back to the pool while the nameplate is hidden, so a tick may find
            // none. The field is read at each tick and gives the label in use at that time.
            if (!_name.Exists())
                return;
            var time = UITimer.GetTimeStrAutoChange(args.Value);
            _name.text = $"{Global.GetLang("【")}{RoleName}{Global.GetLang("】")}{Global.GetLang("刷新：")}{time}";
        };
        // Clearing _timer at the end lets a later call start a new countdown.
        _timer.TimerOver = (_, _) => EndTimer();
        _timer.TargetTime = new DateTime(endTime);
        _timer.Play();
    }

    /// <summary>Measures the height again after the model has changed.</summary>
    public void ReFlushTarget() => _follow.OrNull()?.RefreshHangPoint();

    /// <summary>Updates all labels and images, and returns unused ones to the pool.</summary>
    public void UpdateChildrenVisibility()
    {
        var isWhole = CanShowHeadTitle();
        var isShown = Active && _isVisible;
        var hasIcons = isShown && isWhole;
        var hasTitles = isShown && isWhole && _showsImages;
        // Name and guild ignore isWhole, so they are the parts that remain in large sieges and
        // with IsOnlyShowName.
        UpdateWidget(ref _name, isShown, RoleName, RoleNameColor);
        UpdateWidget(ref _guild, isShown, GangName, GangNameColor);
        UpdateWidget(ref _camp, isShown && isWhole, ZhenYingName, ZhenYingNameColor);
        // A null file tells UpdateWidget to return the image. The test for None also keeps the
        // array index in range.
        UpdateWidget(ref _team, hasIcons && TeamIcon != TeamIconStyle.None ? TeamIconURLs[(int)TeamIcon] : null, TeamSize);
        UpdateWidget(ref _king, hasTitles && PKKingIcon ? PKKingIconURL : null, TitleSize);
        UpdateWidget(ref _achievement, hasTitles && AchievementIcon > 1 ? GetTittleNameById(AchievementIcon) : null, TitleSize);
        UpdateWidget(ref _lord, hasTitles && CityLordIcon ? CityLordIconURL : null, TitleSize);
        UpdateLayout();
    }

    /// <summary>Stacks the parts above each other, if any has been added or removed.</summary>
    public void UpdateLayout()
    {
        if (!_needsLayout)
            return;
        _needsLayout = false;
        // Each part that exists raises y for the parts above it. With all parts and a base height
        // of 0, the camp is at 15, the guild at 30, the title at 65.5, the king icon at 116 and
        // the lord icon at 160. Without a camp, all parts above the name are 15 lower.
        var y = _nameHeight;
        Place(_name, 0, y);
        if (_camp != null) Place(_camp, 0, y += 15);
        if (_guild != null) Place(_guild, 0, y += 15);
        if (_achievement != null) Place(_achievement, 0.5f, y += 35.5f, 0.65f);
        // The team icon stands left of the name instead of in the stack: a name 80 wide puts it at
        // x = -55.
        Place(_team, -(_name?.width / 2 ?? 0) - 15, _nameHeight + 0.5f);
        if (_king != null) Place(_king, 0.5f, y += 50.5f, 0.65f);
        Place(_lord, 0.5f, y + 44, 0.65f);
    }

    /// <summary>
    /// Each display calls this in every frame, but the shared time stamp lets only one call per
    /// second do the work.
    /// </summary>
    protected override void OnUpdate() => UpdateRoleInfoVisibility();

    protected override void OnCreated()
    {
        // Registered before the root is checked, so the display counts for the crowd limit even if
        // it has no root.
        ActiveRoleInfos.Add(this);
        if (HUDTextRoot.go is not { } root)
            return;
        _root = new SceneObject("RoleInfo", root).Transform;
        _follow = _root.Host.AddComponent(new UIFollowTarget { target = Transform });
        _follow.ManualUpdate();
    }

    protected override void OnBecameVisible() => SetOnScreen(true);

    protected override void OnBecameInvisible() => SetOnScreen(false);

    protected override void OnDestroyed()
    {
        // Widgets and life bar go back to the pool before _root is destroyed, because they were
        // borrowed for it. The static lists drop this display at their next update.
        Active = false;
        SetHPBar(false, 0);
        EndTimer();
        if (_root.Exists()) Destroy(_root.Host);
    }

    private void SetOnScreen(bool isVisible)
    {
        // Events that arrive while the object is inactive are ignored, and _isVisible keeps its
        // last value.
        if (!Host.ActiveInHierarchy)
            return;
        _isVisible = isVisible;
        UpdateChildrenVisibility();
    }

    private void EndTimer()
    {
        _timer?.Dispose();
        _timer = null;
    }

    /// <summary>
    /// Equal values end here, so scripts may set the same value repeatedly without a new pass over
    /// all widgets.
    /// </summary>
    private void SetProperty<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        UpdateChildrenVisibility();
    }

    private void UpdateWidget(ref UILabel? label, bool isShown, string text, Color color)
    {
        if (isShown && text.Length > 0 && _root.Exists())
        {
            // Must come before the label is borrowed, since afterwards it is no longer null and
            // the new part would not be placed.
            _needsLayout |= label == null;
            label ??= HUDTextRoot.Instance!.GetLabel(_root);
            label.text = text;
            label.color = color;
        }
        else if (label != null)
        {
            HUDTextRoot.Instance?.ReleaseLabel(label);
            label = null;
            _needsLayout = true;
        }
    }

    private void UpdateWidget(ref UITexture? image, string? file, Vector2 size)
    {
        if (file != null && _root.Exists())
        {
            _needsLayout |= image == null;
            // The callback below cannot capture a ref parameter, so it uses this local variable.
            var shown = image ??= HUDTextRoot.Instance!.GetImg(_root);
            // The same image is already shown or requested, so its texture is neither cleared nor
            // requested again.
            if (shown.Host.Name == file)
                return;
            // The object's name marks the requested image. When it is loaded, the widget may already show another one.
            shown.Host.Name = file;
            shown.mainTexture = null;
            shown.Resize((int)size.X, (int)size.Y);
            if (file.Length > 0) HUDTextRoot.Instance!.RequestTexture(file, (name, texture) =>
            {
                if (shown.Exists() && shown.Host.Name == name) shown.mainTexture = texture;
            });
        }
        else if (image != null)
        {
            // Resetting the name makes a texture that arrives late fail the comparison in the
            // callback, so it does not appear on a returned widget.
            image.Host.Name = "";
            HUDTextRoot.Instance?.ReleaseImg(image);
            image = null;
            _needsLayout = true;
        }
    }

    private static void Place(UIWidget? widget, float x, float y, float scale = 1)
    {
        if (widget == null)
            return;
        widget.Transform.LocalPosition = new Vector3(x, y, 0);
        widget.Transform.LocalScale = new Vector3(scale);
    }
}
