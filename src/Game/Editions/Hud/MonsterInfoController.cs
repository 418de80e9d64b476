/*
 * Builds one copy of the MonsterInfo template under the HUD root and lets it follow a monster.
 * Bind attaches it and borrows a life bar from HUDTextRoot when needed, Release detaches it but
 * keeps the copy for another Bind, and Destroy removes it for good.
 */
namespace Dawnmere.Game;

/// <summary>Name and life bar that scripts show above a monster.</summary>
public sealed class MonsterInfoController
{
    private const string Template = "Prefabs/FollowInfo/MonsterInfo", Name = "Label_MonsterName";

    private SceneObject? _shown;
    private UILabel? _name;
    private UIFollowTarget? _follow;
    private UILifeBar? _life;

    public MonsterInfoController()
    {
        // Without a UI or template the fields stay null, and Bind then only stores the role ID.
        if (HUDTextRoot.go is not { } root || Resources.Load<SceneObject>(Template) is not { } template)
            return;
        _shown = UITools.AddChild(root, template);
        _follow = _shown.AddComponent(new UIFollowTarget { type = GspriteDisplay.Monster });
        _name = _shown.Transform.Find(Name)!.Host.GetComponent<UILabel>()!;
        (_name.fontSize, _name.color) = (14, UITools.ParseColor("FFE56A"));
    }

    public int RoleID { get; private set; }

    public string MonsterName
    {
        set
        {
            if (_name.Exists()) _name.text = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Life
    {
        set
        {
            if (_life.Exists()) _life.fillAmount = value;
        }
    }

    /// <summary>Attaches the display to a monster. Without a life value there is no bar.</summary>
    public void Bind(Transform monster, string name, float life, int roleID)
    {
        RoleID = roleID;
        MonsterName = name;
        if (!_shown.Exists() || _follow == null)
            return;
        // A bar is borrowed at the first positive life value and kept on later binds. Zero or less
        // gives it back, after which the Life setter does nothing.
        if (life > 0 && _life == null) (_life = HUDTextRoot.Instance!.GetHP(_shown.Transform)).Resize(60, 6);
        else if (life <= 0) ReturnLife();
        Life = life;
        _follow.target = monster;
        // The refresh and the update work on the new target, so they come after its assignment.
        _follow.RefreshHangPoint();
        _follow.ManualUpdate();
    }

    public void Release()
    {
        ReturnLife();
        MonsterName = "";
        if (_follow != null) _follow.target = null;
    }

    public void Destroy()
    {
        // The bar is a child of the display, so it must go back to the pool before the display is
        // destroyed.
        ReturnLife();
        EngineObject.Destroy(_shown);
        _shown = null;
        _name = null;
        _follow = null;
    }

    /// <summary>Updates the attachment point after the monster's model has changed.</summary>
    public void RefreshFollowAnchor() => _follow?.RefreshHangPoint();

    private void ReturnLife()
    {
        if (_life.Exists()) HUDTextRoot.Instance?.ReleaseUIProgressBar(_life);
        _life = null;
    }
}
