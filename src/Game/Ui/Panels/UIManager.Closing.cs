namespace UI;

public sealed partial class UIManager
{
    /// <summary>Closes all panels with this number, and cancels those that are still loading.</summary>
    public void CloseUIById(int id)
    {
        _requests.Remove(id);
        // Search all layers, because the panel's settings may have been replaced since it was opened.
        foreach (var stack in _stacks)
            stack.CloseUIById(id);
    }

    public void CloseUIById(UIDefine id) => CloseUIById((int)id);

    public static void Close(UIDefine id) => Instance.CloseUIById(id);

    /// <summary>Closes and destroys all panels with this number, including cached ones.</summary>
    public void DestoryUIById(UIDefine id)
    {
        CloseUIById(id);
        foreach (var stack in _stacks)
            stack.DestoryCacheUI((int)id);
    }

    /// <summary>Closes a single panel.</summary>
    public void CloseUIByObj(SceneObject obj)
    {
        foreach (var stack in _stacks)
            if (stack.CloseUIByObj(obj))
                return;
    }

    /// <summary>Closes all panels that do not survive a map change, but only on ordinary maps, because dungeons need theirs.</summary>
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

    /// <summary>Closes and destroys everything, for the return to the login screen.</summary>
    public void DestroyAll()
    {
        _requests.Clear();
        // The layers are null if the game ends before the interface was created.
        foreach (var stack in _stacks)
            stack?.DestroyAll();
        WindowManage.ClearAll();
        Suppression.Clear();
        if (AllPanels.Count > 0)
            OBDebug.LogError($"{AllPanels.Count} panels are still listed after all were destroyed");
    }
}
