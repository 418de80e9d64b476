using System.Net;
using System.Net.Mail;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Sends a mail over an encrypted connection. The caller waits for it.</summary>
public static class SendMailUtil
{
    private const int Patience = 10_000;

    /// <summary>Where reports go stands in the surroundings of the program, so that no file holds the password.</summary>
    private const string Settings = "DAWNMERE_MAIL_";

    /// <param name="fujian">A file to go with it, or "".</param>
    /// <returns>"send ok", or what the server had against it.</returns>
    public static string SendMailFromServer(string from, string fromname, string to, string subject, string body, string username, string password, string server, string fujian)
    {
        using var mail = new MailMessage(new MailAddress(from, fromname), new MailAddress(to))
        {
            Subject = subject,
            Body = body,
            BodyEncoding = Encoding.UTF8,
            IsBodyHtml = true,
            DeliveryNotificationOptions = DeliveryNotificationOptions.OnSuccess,
            Priority = MailPriority.High,
        };
        if (fujian.Length > 0) mail.Attachments.Add(new Attachment(fujian));
        using var post = new SmtpClient(server) { Credentials = new NetworkCredential(username, password), EnableSsl = true, Timeout = Patience };
        try
        {
            post.Send(mail);
            return "send ok";
        }
        catch (SmtpException error)
        {
            return error.Message;
        }
    }

    /// <summary>A trial, when an account is set.</summary>
    public static void StartSendServer()
    {
        if (Setting("ACCOUNT") is { Length: > 0 } account)
            SendMailFromServer(account, Setting("SENDER"), Setting("RECIPIENT"), "哈哈，这是程序发送", "这是程序发送的邮件", account, Setting("PASSWORD"), Setting("SERVER"), "");

        static string Setting(string name) => Environment.GetEnvironmentVariable(Settings + name) ?? "";
    }
}
