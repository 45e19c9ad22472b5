import { type BarcodeDetector, createBarcodeDetector } from './createBarcodeDetector.ts';
import type { BarcodeFormat } from './formats.ts';

const pauseMs = 180;

interface CameraReading {
  formats?: readonly BarcodeFormat[] | undefined;
  /** Ends the reading and turns the camera off. */
  signal: AbortSignal;
  /** The picture is there, and codes are being looked for. */
  onReady: () => void;
  onRead: (code: string) => void;
}

/**
 * Shows the camera in a video element and reports the code it sees, again and again while that stays in
 * view. Fails when there is no camera to use or no reader to be had.
 */
export async function readFromCamera(
  video: HTMLVideoElement,
  { formats, signal, onReady, onRead }: CameraReading,
): Promise<void> {
  const stream = await openCamera();
  const turnOff = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  signal.addEventListener('abort', turnOff);
  try {
    // The user may have closed the scanner while the browser was still asking for the camera.
    if (signal.aborted) return;
    video.srcObject = stream;
    video.play().catch(() => {});
    const detector = await createBarcodeDetector(formats);
    if (!signal.aborted) onReady();
    while (!signal.aborted) {
      const code = await readFrame(detector, video);
      if (code && !signal.aborted) onRead(code);
      await new Promise((resolve) => setTimeout(resolve, pauseMs));
    }
  } finally {
    turnOff();
  }
}

async function openCamera(): Promise<MediaStream> {
  // Pages that were not opened over a secure connection have no `mediaDevices`.
  if (!navigator.mediaDevices) throw new DOMException('No access to cameras', 'NotFoundError');
  return navigator.mediaDevices.getUserMedia({
    video: {
      facingMode: { ideal: 'environment' },
      width: { ideal: 1280 },
      height: { ideal: 720 },
    },
  });
}

/** A frame that cannot be read is passed over: the next one is there in a moment. */
async function readFrame(detector: BarcodeDetector, video: HTMLVideoElement) {
  if (video.readyState < video.HAVE_CURRENT_DATA) return;
  const codes = await detector.detect(video).catch(() => []);
  return codes.map(({ rawValue }) => rawValue.trim()).find((code) => code !== '');
}
