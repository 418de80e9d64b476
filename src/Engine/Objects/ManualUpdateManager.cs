namespace Dawnmere.Engine;

/// <summary>Updates every registered <see cref="ManualUpdateBehaviour"/> once a frame, the newest first.</summary>
public sealed class ManualUpdateManager : Behaviour
{
    private static long mTotalIndex;
    private static ManualUpdateManager? instance;

    private readonly Dictionary<long, ManualUpdateBehaviour> _registered = [];
    private readonly List<ManualUpdateBehaviour> _pass = [];
    private readonly List<long> _gone = [];

    public static void Add(ManualUpdateBehaviour behave)
    {
        if (!instance.Exists())
        {
            instance = SceneObject.FindFirst<ManualUpdateManager>() ??
                new SceneObject(nameof(ManualUpdateManager)).AddComponent<ManualUpdateManager>();
            if (!instance.Exists())
                return;
        }
        behave.instanceID = mTotalIndex++;
        instance._registered[behave.instanceID] = behave;
    }

    public static void Remove(ManualUpdateBehaviour behave)
    {
        if (!instance.Exists())
            return;
        instance._registered.Remove(behave.instanceID);
        behave.instanceID = -1;
    }

    protected internal override void OnCreated()
    {
        if (instance.Exists() && instance != this)
        {
            Enabled = false;
            return;
        }
        instance = this;
        Host.SurvivesSceneChange = true;
        Host.Layer = Layers.ByName("OBUI");
    }

    protected internal override void OnUpdate() => Pass(late: false);

    protected internal override void OnLateUpdate() => Pass(late: true);

    private void Pass(bool late)
    {
        _pass.Clear();
        foreach (var (number, behave) in _registered)
            if (behave.Exists())
                _pass.Add(behave);
            else
                _gone.Add(number);
        foreach (var number in _gone)
            _registered.Remove(number);
        _gone.Clear();
        for (var i = _pass.Count - 1; i >= 0; i--)
            if (_pass[i] is { isUpdateValid: true, IsDead: false } behave)
                if (late)
                    behave.ManualLateUpdate();
                else
                    behave.ManualUpdate();
        _pass.Clear();
    }
}
