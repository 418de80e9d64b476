namespace Matrix;

public static partial class TaskManager
{
    /// <summary>Group of tasks that an owner can remove all at once.</summary>
    public class Task
    {
        private readonly HashSet<int> _taskIds = [];

        public int AddTask(Action action, float intervalTime, int intervalFrame, int repeatCount, float delayTime, int delayFrame,
            bool ignoreTimeScale = true) =>
            Track(Add(action, intervalTime, intervalFrame, repeatCount, delayTime, delayFrame, ignoreTimeScale));

        public int Update(Action action) => Track(TaskManager.Update(action));

        public int IntervalTime(Action action, float interval, int repeatCount = 0, float delayTime = 0, bool ignoreTimeScale = true) =>
            Track(TaskManager.IntervalTime(action, interval, repeatCount, delayTime, ignoreTimeScale));

        public int IntervalTime(Action action, float interval, float delayTime) =>
            Track(TaskManager.IntervalTime(action, interval, delayTime));

        public int IntervalTime(Action action, float interval, bool ignoreTimeScale) =>
            Track(TaskManager.IntervalTime(action, interval, ignoreTimeScale));

        public int IntervalTime(Action action, float interval, int repeatCount, bool ignoreTimeScale) =>
            Track(TaskManager.IntervalTime(action, interval, repeatCount, ignoreTimeScale));

        public int IntervalFrame(Action action, int frames, int repeatCount = 0, int delayFrame = 0) =>
            Track(TaskManager.IntervalFrame(action, frames, repeatCount, delayFrame));

        public int DelayFrame(Action action, int frames = 1) => Track(TaskManager.DelayFrame(action, frames));

        public int DelayTime(Action action, float seconds, bool ignoreTimeScale = true) =>
            Track(TaskManager.DelayTime(action, seconds, ignoreTimeScale));

        /// <summary>Returns false if the task does not belong to this group or has ended.</summary>
        public bool Remove(int id) => _taskIds.Remove(id) && TaskManager.Remove(id);

        public bool Remove(Action? action) => action != null && _tasksByAction.TryGetValue(action, out var task) && Remove(task.Id);

        public void Clear()
        {
            foreach (var id in _taskIds)
                TaskManager.Remove(id);
            _taskIds.Clear();
        }

        private int Track(int id)
        {
            _taskIds.RemoveWhere(static known => !_tasksById.ContainsKey(known));
            _taskIds.Add(id);
            return id;
        }
    }
}
