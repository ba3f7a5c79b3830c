using static Hollowmere.Game.WitchFrames;

namespace Hollowmere.Game;

/// <summary>
/// The witch and her pot, which are one long movie, with its sounds. She begins something new only where a loop ends, so she never
/// jumps, and she finishes what she has begun whichever state comes next.
/// </summary>
public sealed class CauldronWitch(CauldronPanel witch, CauldronPanel dazzle, AudioController audio)
{
    public void PlayEmptyIdle() => witch.Play(CAULDRON_EMPTY_IDLE_START, CAULDRON_EMPTY_IDLE_END, CAULDRON_EMPTY_IDLE_START, looping: true);

    public void PlayStirring() => witch.Play(STIRRING_START, STIRRING_END, STIRRING_START, looping: true);

    public void PlayBubblingSound() => Loop(CauldronSound.Bubbling);

    /// <summary>Sparks gather until she snaps her fingers, which ends the wait. At a first potion the pot fills and lights.</summary>
    public Wait Summon(bool isFirst)
    {
        var hasSnapped = false;
        dazzle.Play(0, -1, 0, looping: true);
        Loop(CauldronSound.PotionAppear);
        witch.Cue([CAULDRON_EMPTY_IDLE_END, STIRRING_END], () =>
        {
            if (isFirst) FillAndLight();
            else SummonWhileStirring();
            witch.Cue(isFirst ? FINGERSNAP_SOUND : SUBSEQ_FINGERSNAP_SOUND, () =>
            {
                audio.PlaySoundEffect(CauldronSound.FingerSnap);
                StopDazzle();
                hasSnapped = true;
            });
        });
        return Wait.Until(() => hasSnapped);
    }

    public void Drain(Action whenEmpty) => witch.Cue([CAULDRON_EMPTY_IDLE_END, STIRRING_START, STIRRING_END], () =>
    {
        witch.Play(DRAIN_CAULDRON_START, DRAIN_CAULDRON_END, 0, looping: false);
        witch.Cue(DRAIN_SOUND, () => audio.StopMusic(CauldronSound.Bubbling));
        witch.CueSound(DRAIN_SOUND, CauldronSound.PotionPouring);
        witch.Cue(DRAIN_CAULDRON_END, () =>
        {
            PlayEmptyIdle();
            whenEmpty();
        });
    });

    /// <summary>Drops whatever she was about to do.</summary>
    public void Interrupt()
    {
        witch.ForgetCues();
        StopDazzle();
        audio.StopMusic(CauldronSound.Fire);
        audio.StopMusic(CauldronSound.Bubbling);
    }

    void FillAndLight()
    {
        witch.Play(SUMMON_POTION_START, STIRRING_END, STIRRING_START, looping: true);
        witch.CueSound(FILL_CAULDRON_START, CauldronSound.PotionPouring);
        witch.Cue(CAULDRON_FIRE_SOUND, () => Loop(CauldronSound.Fire));
        witch.Cue(CAULDRON_BUBBLING_START, () =>
        {
            audio.StopMusic(CauldronSound.Fire);
            PlayBubblingSound();
        });
    }

    void SummonWhileStirring()
    {
        witch.Play(SUMMON_POTION_SUBSEQ_START, SUMMON_POTION_SUBSEQ_END, 0, looping: false);
        witch.Cue(SUMMON_POTION_SUBSEQ_END, PlayStirring);
    }

    void StopDazzle()
    {
        dazzle.IsVisible = false;
        audio.StopMusic(CauldronSound.PotionAppear);
    }

    void Loop(string sound) => audio.PlayMusic(sound, loop: true, AudioController.AudioChannel.Effect);
}
