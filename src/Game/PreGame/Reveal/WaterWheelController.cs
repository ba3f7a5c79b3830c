using static Hollowmere.Game.WaterWheelRoleController;

namespace Hollowmere.Game;

/// <summary>The wheel of roles. The role is dealt before it turns: it stands in field 0, and there the wheel comes to rest.</summary>
public sealed partial class WaterWheelController : UIController
{
    public const string Tick = "Sound/WaterWheel/Click1";

    // Angles in degrees. It starts with the dealt role under the boards, and runs so far that it all but tips into the next field.
    const double AtRest = 900, WoundUp = 922, Farthest = -13;

    readonly RotateTransform turn = new(AtRest), flap = new();
    WaterWheelRoleController[] slots = [];
    int slotAtPointer = Count / 2;
    Routine? spin;

    public WaterWheelController()
    {
        InitializeComponent();
        (Wheel.RenderTransform, Pointer.RenderTransform) = (turn, flap);
    }

    /// <summary>Another field has come under the pointer.</summary>
    public Signal<WaterWheelRoleController> OnRoleChanged { get; } = new();

    public Signal OnWheelSettled { get; } = new();

    public void SetSelectedRole(Role role, IReadOnlyList<RoleLotEntry> lots)
    {
        var others = lots.Where(entry => entry.LotRole.Id != role.Id).ToList();
        slots = new WaterWheelRoleController[Count];
        slots[0] = new(0, role, lots.FirstOrDefault(entry => entry.LotRole.Id == role.Id));
        for (var index = 1; index < Count; index++)
        {
            // If there are fewer roles than fields, they come round again.
            var entry = others.Count > 0 ? others[(index - 1) % others.Count] : null;
            slots[index] = new(index, entry?.LotRole, entry);
        }
        Fields.Children.AddRange(slots);
    }

    public void Spin() => spin = Run(Turn());

    /// <summary>If the day dawns while it turns, it settles at once, lest a passing role be taken for the dealt one.</summary>
    public void Hide()
    {
        if (spin is { IsRunning: true })
        {
            spin.Stop();
            Settle();
        }
        var from = turn.Angle;
        TurnAsOnePicture();
        Run(Clock.Over(2.2, t => turn.Angle = from - 140 * Ease.In(t)));
    }

    IEnumerable<Wait> Turn()
    {
        TurnAsOnePicture();
        yield return Move(0.7, AtRest, WoundUp, Ease.InOut);
        yield return Move(2.7, WoundUp, Farthest, Coast);
        yield return Move(0.4, Farthest, 0, Ease.InOut);
        Settle();
    }

    void Settle()
    {
        turn.Angle = flap.Angle = 0;
        Wheel.CacheMode = null;
        PlaySound(Tick);
        slots[0].LightUp();
        OnWheelSettled.Raise();
    }

    /// <summary>Letters would be shaped anew at every angle.</summary>
    void TurnAsOnePicture() => Wheel.CacheMode = new BitmapCache { RenderAtScale = GetValue(Theatre.PixelScaleProperty) / Scaling };

    double Scaling => TopLevel.GetTopLevel(this)?.RenderScaling ?? 1;

    /// <summary>A heavy wheel: it takes a moment to gather speed, and a long time to lose it.</summary>
    static double Coast(double t) => 1 - Math.Pow(1 - t * t * 1.15 / (t + 0.15), 2.4);

    Wait Move(double seconds, double from, double to, Func<double, double> ease) => Wait.For(Clock.Over(seconds, t =>
    {
        turn.Angle = double.Lerp(from, to, ease(t));
        var fields = -turn.Angle / Degrees;
        var nearest = (int)Math.Round(fields);
        // The edge of a field pushes the pointer aside, until it slips over and snaps back.
        flap.Angle = 130 * Math.Max(0, fields - nearest - 0.25);
        PointAt((nearest % Count + Count) % Count);
    }));

    void PointAt(int slot)
    {
        if (slot == slotAtPointer) return;
        slotAtPointer = slot;
        PlaySound(Tick);
        OnRoleChanged.Raise(slots[slot]);
    }
}
