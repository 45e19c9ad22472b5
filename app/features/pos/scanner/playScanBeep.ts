/** The short, high tone of a till. Devices that cannot play it stay silent. */
export function playScanBeep() {
  try {
    const audio = new AudioContext();
    const tone = audio.createOscillator();
    const volume = audio.createGain();
    tone.frequency.value = 1760;
    volume.gain.value = 0.08;

    tone.connect(volume).connect(audio.destination);
    tone.start();
    tone.stop(audio.currentTime + 0.08);
    // Browsers allow a page only a few of these. One that may not play yet must not play late either.
    setTimeout(() => void audio.close(), 400);
  } catch {
    // No sound then.
  }
}
