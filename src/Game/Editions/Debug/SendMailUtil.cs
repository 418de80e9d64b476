using System.Net;
using System.Net.Mail;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Sends an e-mail over an encrypted connection. Blocks until it is sent.</summary>
public static class SendMailUtil
{
    private const int SendTimeout = 10_000;

    /// <summary>Prefix of the environment variables with the mail account, so that no file contains the password.</summary>
    private const string Settings = "DAWNMERE_MAIL_";

    /// <param name="fujian">Path of an attachment, or "".</param>
    /// <returns>"send ok", or the server's error.</returns>
    public static string SendMailFromServer(string from, string fromname, string to, string subject, string body, string username,
        string password, string server, string fujian)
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
        using var post = new SmtpClient(server)
        {
            Credentials = new NetworkCredential(username, password),
            EnableSsl = true,
            Timeout = SendTimeout
        };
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

    /// <summary>Sends a test mail if an account is configured.</summary>
    public static void StartSendServer()
    {
        if (Setting("ACCOUNT") is { Length: > 0 } account)
            SendMailFromServer(account, Setting("SENDER"), Setting("RECIPIENT"), "哈哈，这是程序发送", "这是程序发送的邮件", account, Setting("PASSWORD"),
                Setting("SERVER"), "");

        static string Setting(string name) => Environment.GetEnvironmentVariable(Settings + name) ?? "";
    }
}
