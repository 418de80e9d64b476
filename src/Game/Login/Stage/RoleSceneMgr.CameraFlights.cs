using System.Collections;

namespace Dawnmere.Game;

// Camera flights when the player goes to another page.
public sealed partial class RoleSceneMgr
{
    private const float GateFlightTime = 1.9f, FlatGateFlightTime = 0.5f, ZoomFlightTime = 0.6f;

    /// <summary>Animations of the gate.</summary>
    private const string GateOpenClip = "open", GateShutClip = "shut";

    private static bool IsMusicOff => SystemSettingData.CloseLoginBGMusic;

    public IEnumerator PlayStatusAni(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!IsLoaded)
            yield break;
        if (StartCreater.Exists()) StartCreater.IsEnable = false;
        OnPlayStart?.Invoke(from, to);
        if (to != RoleSceneStatus.Main) InitCameraAni();
        var move = from switch
        {
            RoleSceneStatus.Login when to != RoleSceneStatus.Login => FlyThroughGate(to),
            RoleSceneStatus.Select => LeaveSelection(to),
            RoleSceneStatus.Create => LeaveCreation(to),
            RoleSceneStatus.Main => LeaveWorld(to),
            _ => null,
        };
        if (move == null) ShowClosedGate();
        else yield return move;
        // The scene may have been unloaded during the flight.
        if (!IsLoaded)
            yield break;
        // If the player has gone to another page, its own flight has turned the turntable off.
        if (m_CurrStatus == to && StartCreater.Exists() && to is RoleSceneStatus.Select or RoleSceneStatus.Create)
            StartCreater!.IsEnable = true;
        OnPlayEnd?.Invoke(from, to);
        yield return null;
    }

    private void ShowClosedGate()
    {
        SceneCameraAni.OrNull()?.JumpTo("guding");
        DoorAni.OrNull()?.Play(GateShutClip);
    }

    private IEnumerator FlyThroughGate(RoleSceneStatus to)
    {
        // The login may already have opened the gate.
        if (DoorAni is { Current.Name: not GateOpenClip } door) door.Play(GateOpenClip);
        if (!IsMusicOff) KyAudioManager.Instance.PlaySound("DL_KM_voice");
        if (to is RoleSceneStatus.Create or RoleSceneStatus.Select) StartShot("kaishi", "zhuanpan_kaishi");
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("kaishi", false);
        yield return WaitForFlight(Is2D ? FlatGateFlightTime : GateFlightTime);
        if (!IsMusicOff && m_CurrStatus == to && to != RoleSceneStatus.Main) KyAudioManager.Instance.PlayBackgroundSound("creatrolebgm");
    }

    private IEnumerator LeaveSelection(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Create) yield return ZoomIn();
        else if (to == RoleSceneStatus.Login) yield return ReturnToGate();
        yield return null;
    }

    private IEnumerator LeaveCreation(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Select)
            yield return ZoomIn();
        else if (to == RoleSceneStatus.Login)
        {
            for (var i = 0; i < PillarCount; i++) SetCreatedRoleIsShow(i, false);
            yield return ReturnToGate();
        }
    }

    private IEnumerator LeaveWorld(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Login)
        {
            yield return ReturnToGate();
            yield break;
        }
        if (to == RoleSceneStatus.Select)
        {
            DoorAni.OrNull()?.Play(GateShutClip);
            StartShot("tuijinjingtou", "zhuanpan_tuijng");
        }
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("tuijinjingtou", false);
        yield return WaitForFlight(ZoomFlightTime);
        if (to == RoleSceneStatus.Select && !IsMusicOff) KyAudioManager.Instance.PlayBackgroundSound("creatrolebgm");
    }

    private IEnumerator ZoomIn()
    {
        StartShot("tuijinjingtou", "zhuanpan_tuijng");
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("tuijinjingtou", false);
        yield return WaitForFlight(ZoomFlightTime);
    }

    /// <summary>Waits until the camera has arrived. Any key or click ends the flight; the next page does not react to it.</summary>
    private IEnumerator WaitForFlight(float seconds)
    {
        for (var end = GameTime.Time + seconds; GameTime.Time < end;)
        {
            if (Input.IsAnythingDown)
            {
                SceneCameraAni.OrNull()?.SkipToTarget();
                if (BuildingAni.OrNull()?.Current is { } rise) rise.Time = rise.Length;
                yield return null;
                break;
            }
            yield return null;
        }
    }

    private IEnumerator ReturnToGate()
    {
        if (SceneCameraAni.Exists()) SceneCameraAni.Enabled = true;
        SceneCameraAni.OrNull()?.JumpTo("guding");
        if (BuildingAni.Exists()) BuildingAni.Enabled = false;
        // Restarts the animations below these objects.
        foreach (var part in (SceneObject?[])[BuildingRoot, DoorObj])
        {
            part.OrNull()?.SetActive(false);
            part.OrNull()?.SetActive(true);
        }
        DoorAni.OrNull()?.Play(GateShutClip);
        yield return null;
    }

    private void StartShot(string shot, string turntableClip)
    {
        if (SceneCameraAni.Exists()) SceneCameraAni.Enabled = true;
        SceneCameraAni.OrNull()?.SetBool(shot, true);
        if (BuildingAni.Exists()) BuildingAni.Enabled = true;
        BuildingAni.OrNull()?.Play(turntableClip);
    }
}
