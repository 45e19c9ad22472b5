import {
  type BarcodeDetector,
  createBarcodeDetector,
  type DetectedCode,
} from './createBarcodeDetector.ts';
import type { BarcodeFormat } from './formats.ts';

const pauseMs = 180;

/** The part of the shown picture in which people hold a code. What lies around it may be another article's. */
export const aimingFrame = { width: 0.8, height: 0.4 };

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
      const code = await readPicture(detector, video);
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

/** A picture that cannot be read is passed over: the next one is there in a moment. */
async function readPicture(detector: BarcodeDetector, video: HTMLVideoElement) {
  if (video.readyState < video.HAVE_CURRENT_DATA) return;
  const codes = await detector.detect(video).catch(() => []);
  return aimedCode(codes.filter(isWhole), video)?.rawValue.trim();
}

/** Under a reflection, half of a carton's code reads like a shorter one: nothing in it tells its length. */
const isWhole = ({ rawValue, format }: DetectedCode) =>
  rawValue.trim() !== '' && (format !== 'itf' || rawValue.length === 14);

/** The code nearest to the middle of the frame, of those whose own middle lies in there. */
function aimedCode(codes: DetectedCode[], video: HTMLVideoElement): DetectedCode | undefined {
  const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
  // The picture fills its element and overlaps it: a phone held upright shows less than half of it.
  const scale = Math.max(clientWidth / videoWidth, clientHeight / videoHeight);
  const halfWidth = (clientWidth * aimingFrame.width) / 2 / scale;
  const halfHeight = (clientHeight * aimingFrame.height) / 2 / scale;

  /** 0 in the middle of the frame, 1 at its edges. */
  const offset = ({ boundingBox: { x, y, width, height } }: DetectedCode) =>
    Math.max(
      Math.abs(x + width / 2 - videoWidth / 2) / halfWidth,
      Math.abs(y + height / 2 - videoHeight / 2) / halfHeight,
    );
  return codes.filter((code) => offset(code) <= 1).sort((a, b) => offset(a) - offset(b))[0];
}
