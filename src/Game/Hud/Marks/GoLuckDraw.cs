using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lucky draw: a light runs around a ring of prizes, slows down and stops at a given one.</summary>
public class GoLuckDraw : Behaviour
{
    private const float MinDuration = 3;
    private const float FirstStepTime = 0.01f;
    private const float EndDelay = 0.1f;

    private static GoLuckDraw? _instance;

    /// <summary>The prizes in ring order.</summary>
    public List<Transform> boxList = [];

    public List<Transform> ChooseBoxList = [];

    /// <summary>The light, and a pointer that turns towards it.</summary>
    public Transform? SelectEffect, LookAtEffect;

    /// <summary>Called when the light has stopped.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    /// <summary>Duration of the final slow phase, in seconds.</summary>
    public float EndDarwTick = 2;

    /// <summary>Duration of the whole run in seconds, and its number of rounds. The light is slow in the last one to two rounds.</summary>
    [NotSerialized] public float Allticks;
    [NotSerialized] public int Number;

    private int _StartIndex;
    private int _StopIndex;
    private float _RepeatOffset;
    private FrameCoroutine? _draw;

    public static GoLuckDraw Instance => _instance.OrNull() ?? (_instance = new SceneObject(nameof(GoLuckDraw)).AddComponent<GoLuckDraw>());

    /// <summary>Starts a draw. It continues while the wheel is hidden.</summary>
    /// <param name="stopIndex">Number of the prize at which the light stops, counted from 1.</param>
    public void StartLuckDraw(int startIndex, int stopIndex, float allticks, int number)
    {
        if (boxList.Count < 1 || MainGame._current.OrNull() is not { } game || !SelectEffect.Exists())
            return;
        _draw?.Stop();
        PlaceLight(startIndex);
        SelectEffect.Host.SetActive(true);
        _StartIndex = startIndex;
        _StopIndex = stopIndex + boxList.Count;
        Allticks = Math.Max(allticks, MinDuration);
        Number = number;
        _draw = game.StartTask(GoMoveByNumberofRounds(number));
    }

    /// <summary>Runs the prepared draw.</summary>
    /// <param name="Num">Ignored.</param>
    public IEnumerator GoMoveByNumberofRounds(int Num)
    {
        var fastSteps = boxList.Count * (Number - 2);
        var mean = (Allticks - EndDarwTick) / fastSteps;
        for (var i = _StartIndex; i < fastSteps; i++)
        {
            var time = Interpolate(FirstStepTime, 2 * mean - FirstStepTime, (float)i / fastSteps);
            if (i == fastSteps - 1) _RepeatOffset = time;
            if (!MoveLight(i, time, Curve.EaseInOut))
                yield break;
            yield return new WaitForSeconds(time);
        }
        mean = EndDarwTick / _StopIndex;
        for (var i = 0; i < _StopIndex; i++)
        {
            var time = Interpolate(_RepeatOffset, 2 * mean - _RepeatOffset, (float)i / _StopIndex);
            if (!MoveLight(i, time, Curve.Linear))
                yield break;
            yield return new WaitForSeconds(time);
        }
        yield return new WaitForSeconds(EndDelay);
        SelectEffect.OrNull()?.Host.SetActive(false);
        if (this.Exists()) DPSelectedItem?.Invoke(this, null!);
    }

    private static float Interpolate(float from, float to, float fraction) => from + (to - from) * fraction;

    /// <summary>Moves the light to a prize. Returns false if the wheel was destroyed.</summary>
    private bool MoveLight(int index, float time, Curve ease)
    {
        if (!this.Exists() || !SelectEffect.Exists())
            return false;
        if (LookAtEffect.OrNull() is { } pointer)
        {
            var from = pointer.LocalEulerAngles.Z;
            var to = 360 - index % boxList.Count * (360 / boxList.Count);
            var distance = MathF.IEEERemainder(to - from, 360);
            TweenRotation.Begin(pointer.Host, time, new Vector3(0, 0, from + distance)).animationCurve = ease;
        }
        PlaceLight(index);
        return true;
    }

    private void PlaceLight(int index) => SelectEffect!.LocalPosition = boxList[index % boxList.Count].LocalPosition;
}
