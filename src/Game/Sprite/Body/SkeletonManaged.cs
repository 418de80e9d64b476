using System.Collections;

namespace Dawnmere.Game;

/// <summary>Animations that all characters of one sex share, and their bodies without equipment.</summary>
public static class SkeletonManaged
{
    private static readonly string[] _controllerPath = ["Skeleton/Anim/0/0/Controller", "Skeleton/Anim/1/0/Controller"];
    private static readonly AnimatorController?[] _controllers = new AnimatorController?[_controllerPath.Length];

    /// <summary>Loads one set of animations per frame, so that the loading screen does not stop.</summary>
    public static IEnumerator PreLoadSkeleton()
    {
        for (var sex = 0; sex < _controllerPath.Length; sex++)
        {
            GetAnimatorController(0, sex);
            yield return null;
        }
    }

    public static AnimatorController? GetAnimatorController(int occupation, int sex)
    {
        var place = sex == 1 ? 1 : 0;
        return _controllers[place].OrNull() ?? (_controllers[place] = Resources.Load<AnimatorController>(_controllerPath[place]));
    }

    public static string GetNudeBodyName(int occupation, int sex) => sex == 1 ? "T_W_000" : "T_M_000";
}
