import wasmUrl from 'zxing-wasm/reader/zxing_reader.wasm?url';
import { type BarcodeFormat, usualBarcodeFormats } from './formats.ts';

export interface DetectedCode {
  rawValue: string;
  format: string;
  /** Position of the code in the camera picture, in pixels from the top left corner. */
  boundingBox: Pick<DOMRectReadOnly, 'x' | 'y' | 'width' | 'height'>;
}

export interface BarcodeDetector {
  detect: (video: HTMLVideoElement) => Promise<DetectedCode[]>;
}

interface PlatformDetector {
  new (options: { formats: BarcodeFormat[] }): BarcodeDetector;
  getSupportedFormats: () => Promise<string[]>;
}

declare global {
  interface Window {
    BarcodeDetector?: PlatformDetector;
  }
}

/**
 * Creates the browser's own barcode detector if it supports any of the formats. Otherwise, creates the detector that
 * comes with the app.
 */
export async function createBarcodeDetector(
  formats: readonly BarcodeFormat[] = usualBarcodeFormats,
): Promise<BarcodeDetector> {
  const platform = await platformDetector(formats).catch(() => undefined);
  if (platform) return platform;

  const Detector = await ownDetector();
  return new Detector({ formats: [...formats] });
}

async function platformDetector(formats: readonly BarcodeFormat[]) {
  const { BarcodeDetector: Detector } = window;
  if (!Detector) return;
  const supported = await Detector.getSupportedFormats().catch(() => formats);
  const usable = formats.filter((format) => supported.includes(format));
  return usable.length > 0 ? new Detector({ formats: usable }) : undefined;
}

let loading: ReturnType<typeof loadOwnDetector> | undefined;

/** Loads the detector that comes with the app, only once. After a failure, the next call tries again. */
function ownDetector() {
  loading ??= loadOwnDetector().catch((failure: unknown) => {
    loading = undefined;
    throw failure;
  });
  return loading;
}

async function loadOwnDetector() {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  // Loads the WebAssembly file that comes with the app. By default, the library would load it from a public server.
  const overrides = { locateFile: () => wasmUrl };
  await prepareZXingModule({ overrides, fireImmediately: true });
  return BarcodeDetector;
}
