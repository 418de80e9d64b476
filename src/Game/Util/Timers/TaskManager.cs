namespace Matrix;

/// <summary>Runs actions in each frame, later, or repeatedly. The scripts use it. An action can only be added once, and has an id for its
/// removal. Main thread only.</summary>
public static partial class TaskManager
{
    private const int EveryFrame = -1;

    private static readonly FastSet<Scheduler> _tasks = new();
    private static readonly Dictionary<int, Scheduler> _tasksById = [];
    private static readonly Dictionary<Action, Scheduler> _tasksByAction = [];
    private static readonly List<Scheduler> TasksOfThisFrame = [];
    private static SceneObject? _host;
    private static int _uniqueId;

    /// <summary>Adds an action. If both intervals are given, the one in seconds counts. An action that was already added keeps its times
    /// and its id.</summary>
    /// <param name="repeatCount">How often the action runs: 0 means endless, -1 means every frame. Without an interval, any other value
    /// than -1 runs the action once, at the next update, without the delay.</param>
    public static int Add(Action action, float intervalTime, int intervalFrame, int repeatCount, float delayTime, int delayFrame,
        bool ignoreTimeScale = true)
    {
        if (_tasksByAction.TryGetValue(action, out var known))
            return known.Id;
        if (!_host.Exists())
        {
            _host = new SceneObject("#TaskManager#") { SurvivesSceneChange = true, Layer = Layers.ByName("OBUI") };
            _host.AddComponent<TaskManagerBehaviour>();
        }
        var task = new Scheduler(++_uniqueId, action, intervalTime, intervalFrame, ignoreTimeScale) { RunsLeft = repeatCount };
        task.NextTime = task.Clock + intervalTime + delayTime;
        task.NextFrame = GameTime.Frame + intervalFrame + delayFrame;
        _tasks.Add(task);
        _tasksById.Add(task.Id, task);
        _tasksByAction.Add(action, task);
        return task.Id;
    }

    public static int Update(Action action) => Add(action, 0, 0, EveryFrame, 0, 0);

    public static int IntervalTime(Action action, float interval, int repeatCount = 0, float delayTime = 0, bool ignoreTimeScale = true) =>
        Add(action, interval, 0, repeatCount, delayTime, 0, ignoreTimeScale);

    public static int IntervalTime(Action action, float interval, float delayTime) => Add(action, interval, 0, 0, delayTime, 0);

    public static int IntervalTime(Action action, float interval, bool ignoreTimeScale) =>
        Add(action, interval, 0, 0, 0, 0, ignoreTimeScale);

    public static int IntervalTime(Action action, float interval, int repeatCount, bool ignoreTimeScale) =>
        Add(action, interval, 0, repeatCount, 0, 0, ignoreTimeScale);

    public static int IntervalFrame(Action action, int frames, int repeatCount = 0, int delayFrame = 0) =>
        Add(action, 0, frames, repeatCount, 0, delayFrame);

    public static int DelayFrame(Action action, int frames = 1) => Add(action, 0, frames, 1, 0, 0);

    public static int DelayTime(Action action, float seconds, bool ignoreTimeScale = true) =>
        Add(action, seconds, 0, 1, 0, 0, ignoreTimeScale);

    /// <summary>Returns false if there is no such task.</summary>
    public static bool Remove(int id)
    {
        if (!_tasksById.TryGetValue(id, out var task))
            return false;
        _tasks.Remove(task);
        Unregister(task);
        return true;
    }

    public static bool Remove(Action? action) => action != null && _tasksByAction.TryGetValue(action, out var task) && Remove(task.Id);

    private static void Unregister(Scheduler task)
    {
        task.Destroyed = true;
        _tasksById.Remove(task.Id);
        _tasksByAction.Remove(task.Action);
    }

    private static void Run()
    {
        // Actions that a task adds begin in the next frame, and those that it removes do not run any more.
        TasksOfThisFrame.Clear();
        for (var i = 0; i < _tasks.Count; i++)
            TasksOfThisFrame.Add(_tasks[i]);
        foreach (var task in TasksOfThisFrame)
        {
            if (task.Destroyed || !task.IsDue)
                continue;
            if (task.RunsLeft != EveryFrame)
                Reschedule(task);
            // An error in one task must not stop the others.
            try
            {
                task.Action();
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
            }
        }
    }

    /// <summary>Starts the next interval now, so that the task never runs twice to catch up after a late frame. A task is removed when its
    /// last run begins.</summary>
    private static void Reschedule(Scheduler task)
    {
        _tasks.Remove(task);
        if (task.RunsLeft > 0 && --task.RunsLeft == 0 || !task.HasInterval)
        {
            Unregister(task);
            return;
        }
        task.NextTime = task.Clock + task.IntervalTime;
        task.NextFrame = GameTime.Frame + task.IntervalFrame;
        _tasks.Add(task);
    }

    private sealed class Scheduler(int id, Action action, float intervalTime, int intervalFrame, bool ignoreTimeScale)
    {
        public readonly int Id = id;
        public readonly Action Action = action;
        public readonly float IntervalTime = intervalTime;
        public readonly int IntervalFrame = intervalFrame;

        /// <summary>How often the task still runs; 0 means endless, -1 means every frame.</summary>
        public int RunsLeft;
        public double NextTime;
        public int NextFrame;
        public bool Destroyed;

        public double Clock => ignoreTimeScale ? GameTime.RealTime : GameTime.Time;

        public bool HasInterval => IntervalTime > 0 || IntervalFrame > 0;

        public bool IsDue => RunsLeft == EveryFrame || !HasInterval ||
            (IntervalTime > 0 ? Clock >= NextTime : GameTime.Frame >= NextFrame);
    }

    private sealed class TaskManagerBehaviour : Behaviour
    {
        protected override void OnUpdate() => Run();
    }
}
