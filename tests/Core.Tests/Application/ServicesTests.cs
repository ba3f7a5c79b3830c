using System.Collections;
using System.Reflection;

namespace Hollowmere.Core.Tests;

public sealed class ServicesTests
{
    /// <summary>If two did, the order in which the services are built would decide which of them knows of a change first.</summary>
    [Fact]
    public void No_server_message_is_heard_by_two_services()
    {
        using var rig = new ServiceRig();
        var callbacks = (IDictionary)Inside(typeof(INetworkService), "callbacks", rig.Network);
        var heard = callbacks.Keys.Cast<Type>().ToDictionary(
            message => message.Name, message => ((Array)Inside(callbacks[message]!.GetType().BaseType!, "listeners", callbacks[message]!)).Length);

        Assert.True(heard.Count > 100);
        Assert.Equal([], heard.Where(message => message.Value > 1).Select(message => message.Key));

        static object Inside(Type type, string field, object owner) =>
            type.GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(owner)!;
    }
}
