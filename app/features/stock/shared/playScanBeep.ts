/** A short high tone for a piece that was counted, a long low one for a scan that failed. */
export function playScanBeep(ok = true) {
  try {
    const audio = new AudioContext();
    const tone = audio.createOscillator();
    const volume = audio.createGain();
    tone.frequency.value = ok ? 1760 : 220;
    volume.gain.value = 0.06;
    tone.connect(volume).connect(audio.destination);
    // Browsers allow a page only a few of these.
    tone.onended = () => void audio.close().catch(() => {});
    tone.start();
    tone.stop(audio.currentTime + (ok ? 0.07 : 0.18));
  } catch {
    // No sound then.
  }
}
