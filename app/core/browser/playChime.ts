/** Two rising tones for good news, such as a new order. Devices that cannot play them stay silent. */
export function playChime() {
  try {
    const audio = new AudioContext();
    playTone(audio, 880, 0);
    playTone(audio, 1320, 0.16);
    // Browsers allow a page only a few of these. One that may not play yet must not play late either.
    setTimeout(() => void audio.close(), 2000);
  } catch {
    // No sound then.
  }
}

function playTone(audio: AudioContext, hertz: number, delay: number) {
  const start = audio.currentTime + delay;
  const tone = audio.createOscillator();
  const volume = audio.createGain();

  tone.frequency.value = hertz;
  volume.gain.setValueAtTime(0.0001, start);
  volume.gain.exponentialRampToValueAtTime(0.25, start + 0.02);
  volume.gain.exponentialRampToValueAtTime(0.0001, start + 0.3);

  tone.connect(volume).connect(audio.destination);
  tone.start(start);
  tone.stop(start + 0.32);
}
