import {
  type BarcodeDetector,
  createBarcodeDetector,
  type DetectedCode,
} from './createBarcodeDetector.ts';
import type { BarcodeFormat } from './formats.ts';

const pauseMs = 180;

/**
 * Size of the frame for the barcode, relative to the visible picture. Codes outside it may belong to other products.
 */
export const aimingFrame = { width: 0.8, height: 0.4 };

interface CameraReading {
  formats?: readonly BarcodeFormat[] | undefined;
  /** Signal that ends the reading and turns the camera off. */
  signal: AbortSignal;
  /** Called once the camera is on and barcodes can be read. */
  onReady: () => void;
  onRead: (code: string) => void;
}

/**
 * Shows the camera picture in a video element, and calls `onRead` again and again while a barcode is in view. Fails
 * when the camera can't be used or the barcode detector can't be loaded.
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
  // Browsers offer `mediaDevices` only to pages opened over HTTPS.
  if (!navigator.mediaDevices) throw new DOMException('No access to cameras', 'NotFoundError');
  return navigator.mediaDevices.getUserMedia({
    video: {
      facingMode: { ideal: 'environment' },
      width: { ideal: 1280 },
      height: { ideal: 720 },
    },
  });
}

/**
 * Returns the barcode that the user aims at, if there is one. A picture that can't be read is skipped: the next one
 * follows at once.
 */
async function readPicture(detector: BarcodeDetector, video: HTMLVideoElement) {
  if (video.readyState < video.HAVE_CURRENT_DATA) return;
  const codes = await detector.detect(video).catch(() => []);
  return aimedCode(codes.filter(isWhole), video)?.rawValue.trim();
}

/**
 * Tells whether a barcode was read completely. When a reflection hides half of a carton's code (ITF), the other half
 * looks like a valid shorter code. So only codes with all 14 digits count.
 */
const isWhole = ({ rawValue, format }: DetectedCode) =>
  rawValue.trim() !== '' && (format !== 'itf' || rawValue.length === 14);

/** Returns the barcode nearest to the middle of the frame. Codes whose centre lies outside the frame are ignored. */
function aimedCode(codes: DetectedCode[], video: HTMLVideoElement): DetectedCode | undefined {
  const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
  // The picture is enlarged until it fills its element, so its edges are cut off. On a phone held upright, less than
  // half of the picture is visible.
  const scale = Math.max(clientWidth / videoWidth, clientHeight / videoHeight);
  const halfWidth = (clientWidth * aimingFrame.width) / 2 / scale;
  const halfHeight = (clientHeight * aimingFrame.height) / 2 / scale;

  /** Returns a code's distance from the middle of the frame: 0 in the middle, 1 at the edges. */
  const offset = ({ boundingBox: { x, y, width, height } }: DetectedCode) =>
    Math.max(
      Math.abs(x + width / 2 - videoWidth / 2) / halfWidth,
      Math.abs(y + height / 2 - videoHeight / 2) / halfHeight,
    );
  return codes.filter((code) => offset(code) <= 1).sort((a, b) => offset(a) - offset(b))[0];
}
