using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An open window with its drawing order.</summary>
public class Windows_st
{
    public required Component WindowObj;

    /// <summary>Whether the window is modal. The next window is then placed far in front of it.</summary>
    public bool isModel;
    public float zOffset;
    public int panelDepth;
}

/// <summary>Stacks open windows in the order in which they were opened.</summary>
public static class WindowManage
{
    public const float zOffset = -1100;
    public const int maxDepth = 1000, maxZOffset = -10000, startDepth = 20;

    /// <summary>Distance in panel depth between two windows.</summary>
    public static int panelDepth = 30;

    /// <summary>The oldest window first.</summary>
    public static List<Windows_st> windowList = [];

    public static bool IsHaveWindow() => windowList.Count > 0;

    /// <summary>Returns the panel of the topmost visible modal window, or null. No panel behind it handles keys.</summary>
    internal static UIPanel? TopModalPanel
    {
        get
        {
            for (var i = windowList.Count - 1; i >= 0; i--)
                if (windowList[i] is { isModel: true, WindowObj: var window } && window.Exists() && window.Host.ActiveInHierarchy)
                    return window.GetComponent<UIPanel>();
            return null;
        }
    }

    /// <summary>Puts a window in front of all others. Windows without a <see cref="UIPanel"/> are ignored.</summary>
    public static void AddWindows(Component Win, bool isModel, SceneObject? Parent = null)
    {
        SetLast();
        if (Win.GetComponent<UIPanel>() is not { } panel)
            return;
        if (Parent.Exists())
            EngineUtils.AddChild(Parent, Win.Host, takeOldTransform: true);
        else if (Win.Transform.Parent == null && UIRoot.list is [var root, ..])
            EngineUtils.AddChild(root.Host, Win.Host, takeOldTransform: true);
        var entry = new Windows_st { WindowObj = Win, isModel = isModel, panelDepth = startDepth };
        if (windowList is [.., var last])
        {
            if (last.panelDepth + panelDepth > maxDepth || last.zOffset + zOffset < maxZOffset)
            {
                Sort();
                OBDebug.LogError("Script windows exceeded the maximum depth and were renumbered");
            }
            entry.panelDepth = last.panelDepth + panelDepth;
            entry.zOffset = last.zOffset + (last.isModel ? zOffset : 0);
        }
        else
        {
            SetZ(Win.Transform, 0);
            entry.zOffset = GetRealZ(Win.Host);
        }
        // Panels inside the window are numbered starting from the window's own panel.
        panel.depth = entry.panelDepth;
        Win.GetComponent<UIPanelContain>()?.RefreshAll(entry.panelDepth);
        SetZ(Win.Transform, entry.zOffset - SumOfZ(Win.Transform.Parent));
        windowList.Add(entry);
    }

    public static void RemoveWindows(Component Win) =>
        windowList.RemoveAll(entry => !entry.WindowObj.Exists() || entry.WindowObj == Win);

    public static void ClearAll()
    {
        foreach (var entry in windowList)
            if (entry.WindowObj.Exists())
                EngineObject.Destroy(entry.WindowObj.Host);
        windowList.Clear();
    }

    /// <summary>Returns the sum of the object's local z and those of all its ancestors.</summary>
    public static float GetRealZ(SceneObject obj) => SumOfZ(obj.Transform);

    /// <summary>Renumbers all windows without gaps.</summary>
    public static void Sort()
    {
        windowList.RemoveAll(static entry => !entry.WindowObj.Exists());
        var z = windowList is [var first, ..] ? GetRealZ(first.WindowObj.Host) : 0;
        for (var i = 0; i < windowList.Count; i++)
        {
            var entry = windowList[i];
            var window = entry.WindowObj.Transform;
            z += i > 0 && windowList[i - 1].isModel ? zOffset : 0;
            entry.zOffset = z;
            entry.panelDepth = startDepth + panelDepth * i;
            SetZ(window, z - SumOfZ(window.Parent));
            if (window.Host.GetComponent<UIPanel>() is { } panel)
                panel.depth = entry.panelDepth;
            window.Host.GetComponentInChildren<UIPanelContain>(includeInactive: true)?.RefreshAll(entry.panelDepth);
        }
    }

    /// <summary>Removes destroyed windows from the top of the list.</summary>
    public static void SetLast()
    {
        while (windowList is [.., var last] && !last.WindowObj.Exists())
            windowList.RemoveAt(windowList.Count - 1);
    }

    private static float SumOfZ(Transform? current) => current == null ? 0 : current.LocalPosition.Z + SumOfZ(current.Parent);

    private static void SetZ(Transform current, float z) => current.LocalPosition = current.LocalPosition with { Z = z };
}
