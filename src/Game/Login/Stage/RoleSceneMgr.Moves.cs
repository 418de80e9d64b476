using System.Collections;

namespace Dawnmere.Game;

// How the place changes when the player goes on or back.
public sealed partial class RoleSceneMgr
{
    private const float DoorSeconds = 1.9f, FlatDoorSeconds = 0.5f, PushSeconds = 0.6f;

    /// <summary>What the wings of the gate do.</summary>
    private const string Open = "open", Shut = "shut";

    private static bool IsSilent => SystemSettingData.CloseLoginBGMusic;

    public IEnumerator PlayStatusAni(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!IsLoaded)
            yield break;
        if (StartCreater.Exists()) StartCreater.IsEnable = false;
        OnPlayStart?.Invoke(from, to);
        if (to != RoleSceneStatus.Main) InitCameraAni();
        var move = from switch
        {
            RoleSceneStatus.Login when to != RoleSceneStatus.Login => ThroughTheGate(to),
            RoleSceneStatus.Select => FromSelect(to),
            RoleSceneStatus.Create => FromCreate(to),
            RoleSceneStatus.Main => FromMain(to),
            _ => null,
        };
        if (move == null) Rest();
        else yield return move;
        // The player may have gone elsewhere meanwhile, or has come back while the place is not there yet.
        if (m_CurrStatus != to || !IsLoaded)
            yield break;
        if (StartCreater.Exists() && to is RoleSceneStatus.Select or RoleSceneStatus.Create) StartCreater!.IsEnable = true;
        OnPlayEnd?.Invoke(from, to);
        yield return null;
    }

    /// <summary>Before the closed gate.</summary>
    private void Rest()
    {
        SceneCameraAni.OrNull()?.Jump("guding");
        DoorAni.OrNull()?.Play(Shut);
    }

    private IEnumerator ThroughTheGate(RoleSceneStatus to)
    {
        // The login may have opened it already.
        if (DoorAni is { Current.Name: not Open } door) door.Play(Open);
        if (!IsSilent) KyAudioManager.Instance.PlaySound("DL_KM_voice");
        if (to is RoleSceneStatus.Create or RoleSceneStatus.Select) Raise("kaishi", "zhuanpan_kaishi");
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("kaishi", false);
        yield return Fly(Is2D ? FlatDoorSeconds : DoorSeconds);
        if (!IsSilent && m_CurrStatus == to && to != RoleSceneStatus.Main) KyAudioManager.Instance.PlayBackgroundSound("creatrolebgm");
    }

    private IEnumerator FromSelect(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Create) yield return PushIn();
        else if (to == RoleSceneStatus.Login) yield return BackToTheGate();
        yield return null;
    }

    private IEnumerator FromCreate(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Select)
            yield return PushIn();
        else if (to == RoleSceneStatus.Login)
        {
            for (var i = 0; i < Pillars; i++) SetCreatedRoleIsShow(i, false);
            yield return BackToTheGate();
        }
    }

    private IEnumerator FromMain(RoleSceneStatus to)
    {
        if (to == RoleSceneStatus.Login)
        {
            yield return BackToTheGate();
            yield break;
        }
        if (to == RoleSceneStatus.Select)
        {
            DoorAni.OrNull()?.Play(Shut);
            Raise("tuijinjingtou", "zhuanpan_tuijng");
        }
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("tuijinjingtou", false);
        yield return Fly(PushSeconds);
        if (to == RoleSceneStatus.Select && !IsSilent) KyAudioManager.Instance.PlayBackgroundSound("creatrolebgm");
    }

    private IEnumerator PushIn()
    {
        Raise("tuijinjingtou", "zhuanpan_tuijng");
        yield return null;
        SceneCameraAni.OrNull()?.SetBool("tuijinjingtou", false);
        yield return Fly(PushSeconds);
    }

    /// <summary>Any key or click ends it. What is shown then hears nothing of that press.</summary>
    private IEnumerator Fly(float seconds)
    {
        for (var end = GameTime.Time + seconds; GameTime.Time < end;)
        {
            if (Input.IsAnythingDown)
            {
                SceneCameraAni.OrNull()?.Arrive();
                if (BuildingAni.OrNull()?.Current is { } rise) rise.Time = rise.Length;
                yield return null;
                break;
            }
            yield return null;
        }
    }

    private IEnumerator BackToTheGate()
    {
        if (SceneCameraAni.Exists()) SceneCameraAni.Enabled = true;
        SceneCameraAni.OrNull()?.Jump("guding");
        if (BuildingAni.Exists()) BuildingAni.Enabled = false;
        // Whatever plays there begins anew.
        foreach (var part in (SceneObject?[])[BuildingRoot, DoorObj])
        {
            part.OrNull()?.SetActive(false);
            part.OrNull()?.SetActive(true);
        }
        DoorAni.OrNull()?.Play(Shut);
        yield return null;
    }

    private void Raise(string shot, string turn)
    {
        if (SceneCameraAni.Exists()) SceneCameraAni.Enabled = true;
        SceneCameraAni.OrNull()?.SetBool(shot, true);
        if (BuildingAni.Exists()) BuildingAni.Enabled = true;
        BuildingAni.OrNull()?.Play(turn);
    }
}
