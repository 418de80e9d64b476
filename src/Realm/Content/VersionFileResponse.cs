using System.Xml.Linq;
using Microsoft.AspNetCore.Http;

namespace Dawnmere.Realms.Content;

/// <summary>The version file as a client needs it: it names this realm the way by which the client came.</summary>
internal static class VersionFileResponse
{
    public static byte[] Make(string file, HostString asked, int gamePort, string worldOwner)
    {
        var version = XElement.Load(file);
        var server = $"http://{asked}/";
        version.SetAttributeValue("URL", server);
        if (version.Element("Info") is { } info)
        {
            foreach (var name in new[] { "versionurl", "bakurl" })
                info.SetAttributeValue(name, server);
            foreach (var name in new[] { "loginport", "gameport" })
                info.SetAttributeValue(name, gamePort);
            info.SetAttributeValue("serverip", asked.Host);
            info.SetAttributeValue("worldOwner", worldOwner);
            // The realm is the platform too: it checks accounts and knows the servers.
            info.SetAttributeValue("login", 1);
            info.SetAttributeValue("verifyaccountserverip", server + "account");
            info.SetAttributeValue("payserverip", server + "pay/");
            info.SetAttributeValue("serverlisturl", server);
            info.SetAttributeValue("AgeTipUrl", server + "AgeTip.txt");
            info.SetAttributeValue("gongGaoTabUrl", server + "GongGao/Tabs.xml");
            info.SetAttributeValue("gongGaoUrl", server + "GongGao/Lines.xml");
        }
        // It knows what heroes may be called.
        version.Element("NameServer")?.Remove();
        version.Add(new XElement("NameServer", new XAttribute("CreateRoleRequestURL", server + "roleName")));
        using var answer = new MemoryStream();
        version.Save(answer);
        return answer.ToArray();
    }
}
