namespace UI;

public sealed partial class UIManager
{
    /// <summary>Closes all panels of the number, also those that are still on their way.</summary>
    public void CloseUIById(int id)
    {
        _requests.Remove(id);
        // Its row may have been replaced by one for another layer.
        foreach (var stack in _stacks)
            stack.CloseUIById(id);
    }

    public void CloseUIById(UIDefine id) => CloseUIById((int)id);

    public static void Close(UIDefine id) => Instance.CloseUIById(id);

    /// <summary>Closes the panels of the number and keeps none of them for later.</summary>
    public void DestoryUIById(UIDefine id)
    {
        CloseUIById(id);
        foreach (var stack in _stacks)
            stack.DestoryCacheUI((int)id);
    }

    /// <summary>Closes the one panel that is this object.</summary>
    public void CloseUIByObj(SceneObject obj)
    {
        foreach (var stack in _stacks)
            if (stack.CloseUIByObj(obj))
                return;
    }

    /// <summary>Clears the screen, on ordinary maps only: dungeons need their panels.</summary>
    public void CloseAll()
    {
        if (Global.CurrentSceneUIClass == SceneUIClasses.Normal)
            CloseAllNoJudgeMap();
    }

    public void CloseAllNoJudgeMap()
    {
        foreach (var stack in _stacks)
            stack.CloseAllOthers(UIDefine.eHomeUI);
        Suppression.Clear();
    }

    /// <summary>Closes everything and keeps nothing, for a return to the login.</summary>
    public void DestroyAll()
    {
        _requests.Clear();
        // There are none yet when a game ends that had no interface.
        foreach (var stack in _stacks)
            stack?.DestroyAll();
        WindowManage.ClearAll();
        Suppression.Clear();
        if (AllPanels.Count > 0)
            OBDebug.LogError("UIManager DestroyAll");
    }
}
