using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace UI;

public sealed partial class UIManager
{
    /// <summary>Opens a panel. It appears as soon as its bundles are downloaded and its background is captured.</summary>
    public void OpenUI(int id, params object?[] args)
    {
        if (!Setting.TryGetUIData(id, out var data))
        {
            OBDebug.LogError($"Cannot open panel {id}: it is not registered");
            return;
        }
        Open(data, args, null);
    }

    public void OpenUI(UIDefine id, params object?[] args) => OpenUI((int)id, args);

    /// <summary>Opens a panel after the current map change, when the player can see the map.</summary>
    public void OpenAfterMapChange(UIDefine id, params object?[] args)
    {
        PlayZone.GlobalPlayZone!.StartTask(Open());

        IEnumerator Open()
        {
            yield return new WaitUntil(static () => !Global.Data.WaitingForMapChange && !Instance.HidesMessages);
            OpenUI(id, args);
        }
    }

    /// <summary>Opens a panel and passes it to the action. The action gets null if the panel could not be opened or has another
    /// type.</summary>
    public void OpenUIByAction<T>(int id, Action<T?>? action, params object?[] args) where T : class =>
        OpenUIByAction(action, Setting.UIDatas[id], args);

    public void OpenUIByAction<T>(Action<T?>? action, UIData data, params object?[] args) where T : class =>
        Open(data, args, panel => action?.Invoke(panel as T));

    /// <summary>Calls the action with the open panel of this number. If none is open, it can be opened first. Returns false if nothing was
    /// done.</summary>
    public bool Execute<T>(int id, Action<T?>? action, bool openIfClosed, params object?[] args) where T : class
    {
        if (GetStack(Setting.UIDatas[id]).Execute(id, action))
            return true;
        if (openIfClosed)
            OpenUIByAction(id, action, args);
        return openIfClosed;
    }

    /// <summary>Calls the action with the open panel of this class.</summary>
    public bool Execute<T>(Action<T?>? action, bool openIfClosed = false) where T : class =>
        Setting.TryGetUIData(typeof(T), out var data)
            ? Execute(data.define, action, openIfClosed)
            : throw new InvalidOperationException($"No panel of class {typeof(T).FullName} is registered");

    public bool TryGetUI<T>([NotNullWhen(true)] out T? panel) where T : class
    {
        panel = Setting.TryGetUIData(typeof(T), out var data) ? GetStack(data).GetPanel<T>(data.define) : null;
        return panel != null;
    }

    private PanelStack GetStack(UIData data) => _stacks[(int)data.layer];

    private void Open(UIData data, object?[]? args, Action<IPanel?>? opened)
    {
        // A panel that is already open keeps its entry, so that closing the number cancels this request as well.
        if (!_requests.TryGetValue(data.define, out var request))
            _requests[data.define] = request = new PanelRequest();
        request.PendingCount++;
        var delay = NewPanelKeyDelay;
        DownloadBundles(data, isThere =>
        {
            if (isThere && IsCurrent(data, request))
            {
                // If the screen cannot be captured, the panel is not opened.
                if (!CaptureBackground(data, Show)) GiveUp();
                return;
            }
            if (IsCurrent(data, request))
                Super.HintMainText(Global.GetLang("界面下载失败，请检查网络后重试"));
            GiveUp();
            opened?.Invoke(null);
        });

        void Show(RenderTexture? blurred)
        {
            request.PendingCount--;
            IPanel? panel = null;
            if (IsCurrent(data, request))
                RunWithKeyDelay(delay, () => panel = GetStack(data).OpenUI(blurred, data.define, args ?? emptyParams));
            else
                ReleaseBlurSceneBackground(blurred);
            opened?.Invoke(panel);
        }

        void GiveUp()
        {
            request.PendingCount--;
            RemoveRequest(data.define);
        }
    }

    private bool IsCurrent(UIData data, PanelRequest request) => _requests.GetValueOrDefault(data.define) == request;

    /// <summary>Downloads the bundles that the panel still needs, then continues. The argument tells whether they are all there.</summary>
    private static void DownloadBundles(UIData data, Action<bool> next)
    {
        if (data.Has(UIData.UI_MASK_FORCE_LOCAL))
            OBDebug.Log($"Panel {data.panelType.Name} is loaded from the package without a download");
        else if (GameLoader.Instance.CollectAssetBundle(data.path) is { Count: > 0 } missing)
        {
            Super.ShowUINetWaiting();
            DownloadManager.Instance.DoRequest(missing, isThere =>
            {
                Super.HideUINetWaiting();
                next(isThere);
            }, Context.ResVersion);
            return;
        }
        next(true);
    }

    /// <summary>Captures a blurred screenshot if the panel needs one, then continues. Returns false if there is no UI camera.</summary>
    private bool CaptureBackground(UIData data, Action<RenderTexture?> next)
    {
        if (!data.Has(UIData.UI_MASK_BlurBak))
        {
            next(null);
            return true;
        }
        RenderTexture? texture = null;
        texture = GetBlurUIBackground(() => next(texture));
        return texture != null;
    }

    /// <summary>Called when a panel could not be opened or has closed. Removes its entry, unless other panels with this number are open or
    /// loading.</summary>
    internal void RemoveRequest(int id)
    {
        if (GetIPanelByUIDefine((UIDefine)id) == null && _requests.GetValueOrDefault(id) is { PendingCount: 0 })
            _requests.Remove(id);
    }

    /// <summary>Exists from the first request for a panel number until that number is closed.</summary>
    private sealed class PanelRequest
    {
        /// <summary>Number of requests that wait for a download or screenshot.</summary>
        public int PendingCount;
    }
}
