using System.Xml.Linq;
using Microsoft.AspNetCore.Http;

namespace Dawnmere.Realms.Content;

/// <summary>Adapts the version file to a client: inserts the address by which the client has reached this server.</summary>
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
            // This server is also the platform, with accounts and the list of servers.
            info.SetAttributeValue("login", 1);
            info.SetAttributeValue("verifyaccountserverip", server + "account");
            info.SetAttributeValue("payserverip", server + "pay/");
            info.SetAttributeValue("serverlisturl", server);
            info.SetAttributeValue("AgeTipUrl", server + "AgeTip.txt");
            info.SetAttributeValue("gongGaoTabUrl", server + "GongGao/Tabs.xml");
            info.SetAttributeValue("gongGaoUrl", server + "GongGao/Lines.xml");
        }
        // This server checks the names of new characters.
        version.Element("NameServer")?.Remove();
        version.Add(new XElement("NameServer", new XAttribute("CreateRoleRequestURL", server + "roleName")));
        using var answer = new MemoryStream();
        version.Save(answer);
        return answer.ToArray();
    }
}
