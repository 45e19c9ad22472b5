// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const prepareZXingModule = vi.fn<(options: object) => Promise<void>>();
class Detector {
  readonly options: { formats: string[] };
  constructor(options: { formats: string[] }) {
    this.options = options;
  }
}
class OwnDetector extends Detector {
  readonly own = true;
}
vi.mock('barcode-detector/ponyfill', () => ({ BarcodeDetector: OwnDetector, prepareZXingModule }));

const getUserMedia = vi.fn<() => Promise<{ getTracks: () => { stop: () => void }[] }>>();

beforeEach(() => {
  // The reader is loaded once for the life of a page.
  vi.resetModules();
  prepareZXingModule.mockReset().mockResolvedValue();
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
});
afterEach(() => {
  vi.unstubAllGlobals();
});

async function detectorFor(formats: ('ean_13' | 'code_93' | 'qr_code')[], supported?: string[]) {
  const Platform = class extends Detector {
    static getSupportedFormats = async () => supported;
  };
  vi.stubGlobal('BarcodeDetector', supported && Platform);
  const { createBarcodeDetector } = await import('./createBarcodeDetector.ts');
  return createBarcodeDetector(formats);
}

test.each([
  { browser: 'knows some of the formats', supported: ['qr_code', 'ean_13', 'aztec'], own: false },
  { browser: 'knows none of them', supported: ['aztec'], own: true },
  { browser: 'has no reader', supported: undefined, own: true },
])('when the browser $browser, our own reader is used: $own', async ({ supported, own }) => {
  const detector = await detectorFor(['ean_13', 'code_93', 'qr_code'], supported);
  const formats = own ? ['ean_13', 'code_93', 'qr_code'] : ['ean_13', 'qr_code'];
  expect(detector).toMatchObject({ options: { formats }, ...(own && { own }) });
  expect(prepareZXingModule).toHaveBeenCalledTimes(own ? 1 : 0);
});

test('our own reader is loaded once, but again after it could not be had', async () => {
  prepareZXingModule.mockRejectedValueOnce(new Error('No connection'));
  await expect(detectorFor(['qr_code'])).rejects.toThrow('No connection');
  await detectorFor(['qr_code']);
  await detectorFor(['ean_13']);
  expect(prepareZXingModule).toHaveBeenCalledTimes(2);
});

test('a scanner closed before the camera was allowed leaves it off', async () => {
  const stop = vi.fn();
  const closing = new AbortController();
  getUserMedia.mockImplementation(async () => {
    closing.abort();
    return { getTracks: () => [{ stop }] };
  });
  const { readFromCamera } = await import('./readFromCamera.ts');
  const video = document.createElement('video');
  const onReady = vi.fn();
  await readFromCamera(video, { signal: closing.signal, onReady, onRead: () => {} });
  expect(stop).toHaveBeenCalled();
  expect(onReady).not.toHaveBeenCalled();
});
