using System.Collections;

namespace Dawnmere.Game;

/// <summary>A viewpoint: when the player arrives, the camera shows the view for some seconds. A click or key ends it, but not in its first
/// seconds, because the player still presses something on arrival.</summary>
public sealed class FxScenicView : Behaviour
{
    private const float FarClip = 400;

    /// <summary>Seconds before the view is shown again.</summary>
    private const double Cooldown = 90;

    /// <summary>In seconds: for this time the view ignores clicks and keys.</summary>
    private const double MinDuration = 2;

    /// <summary>Position and direction of the camera.</summary>
    public Transform? viewpoint;

    public float fieldOfView = 45;
    public double seconds = 8;

    /// <summary>Factor on the map's light, so that lamps stand out.</summary>
    public Color lightFactor = Color.White;

    /// <summary>Quest that the player must have. 0 for none.</summary>
    [ForeignKey("SystemTasks")] public int Quest;

    /// <summary>Monster type that is hidden in the view, because its story is over. 0 for none.</summary>
    [ForeignKey("Monsters")] public int HiddenMonster;

    private readonly List<GSprite> _hidden = [];

    private bool _isLeaderInside;
    private double _nextViewTime;

    private bool IsOnCooldown => GameTime.Time < _nextViewTime;

    /// <summary>Whether the player is fighting, dead or typing.</summary>
    private static bool IsBusy => Global.Data.GameScene?.Leader is not { FightState: < 1, VLife: > 0 } || UITextInput.selection != null;

    private static bool IsReading => UIManager.Instance.HasOpenQuestion || UIManager.Instance.Suppression.Has(SuppressedParts.Viewpoints);

    private bool HasQuest => Quest == 0 || Global.Data.roleData?.TaskDataList?.Exists(task => task.DoingTaskID == Quest) == true;

    private static bool IsLoading => !Global.Data.PlayGame || UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    private bool CanStart => HasQuest && !IsBusy && !IsReading && !IsLoading;

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other)
    {
        _isLeaderInside = true;
        if (!IsOnCooldown) StartTask(ShowView());
    }

    protected override void OnTriggerExit(Collider other) => _isLeaderInside = false;

    protected override void OnDestroyed() => HideObstructions(false);

    private IEnumerator ShowView()
    {
        if (viewpoint == null || SceneObject.Find("scene")?.GetComponent<PlayerCamera>() is not { } camera)
            yield break;
        // Wait for the end of a dialog or other close-up, which may have sent the player here.
        while (_isLeaderInside && (!CanStart || camera.IsFocused)) yield return null;
        if (!_isLeaderInside || IsOnCooldown)
            yield break;
        _nextViewTime = GameTime.Time + Cooldown;
        HideObstructions(true);
        camera.FocusOnTarget(viewpoint.Position, viewpoint.Rotation, fieldOfView, FarClip);
        var day = Daylight.Now;
        var sun = Light.Main;
        var darkness = 0f;
        var start = GameTime.Time;
        var isInputIgnored = true;
        // Keys that were already held at the start do not end the view, but a new press does.
        var isHeld = true;
        while (GameTime.Time < start + seconds && _isLeaderInside && !IsBusy)
        {
            isHeld &= Input.IsAnythingDown;
            if (isInputIgnored && GameTime.Time >= start + MinDuration)
            {
                isInputIgnored = false;
                UIManager.Instance.Suppression.Release(this, SuppressedParts.Joystick);
                if (isHeld) Global.Joystick.OrNull()?.IgnoreHeldInput();
            }
            if (!isInputIgnored && !isHeld && Input.IsAnythingDown)
                break;
            // Darken the scene gradually while the camera moves.
            darkness = Math.Min(darkness + GameTime.Delta, 1);
            day.Apply(sun, Color.Lerp(Color.White, lightFactor, darkness));
            yield return null;
        }
        camera.ReleaseFocus();
        day.Apply(sun, Color.White);
        HideObstructions(false);
    }

    /// <summary>Hides or shows the panels, nameplates and unwanted monsters.</summary>
    private void HideObstructions(bool isClear)
    {
        UIManager.Instance.Suppression.Set(this, SuppressedParts.Cutscene, isClear);
        foreach (var monster in _hidden)
            if (!monster.mDestroyed) monster.ShowObject();
        _hidden.Clear();
        if (isClear && HiddenMonster > 0)
            _hidden.AddRange(ObjectsManager.SpriteList.Values
                .Where(sprite => sprite is { SpriteType: GSpriteTypes.Monster, Visiblity: true } && sprite.ExtensionID == HiddenMonster));
        foreach (var monster in _hidden) monster.HideObject();
    }

    private readonly record struct Daylight(Color Sky, Color Fog, Color Ambient, Color GroundAmbient, Color Sun)
    {
        public static Daylight Now =>
            new(Atmosphere.Sky, Atmosphere.FogColor, Atmosphere.Ambient, Atmosphere.GroundAmbient, Light.Main?.Color ?? Color.White);

        public void Apply(Light? sun, Color factor)
        {
            (Atmosphere.Sky, Atmosphere.FogColor, Atmosphere.Ambient, Atmosphere.GroundAmbient) = (Sky * factor, Fog * factor,
                Ambient * factor,
                GroundAmbient * factor);
            if (sun.Exists()) sun.Color = Sun * factor;
        }
    }
}
