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
  // The module keeps the detector once it is loaded, so each test has to load the module again.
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

const codeAt = (y: number, rawValue: string, format = 'ean_13') => ({
  rawValue,
  format,
  boundingBox: { x: 210, y: y - 60, width: 300, height: 120 },
});

test.each([
  {
    seen: 'the article below its neighbour',
    codes: [codeAt(560, 'neighbour'), codeAt(690, 'article')],
    read: ['article'],
  },
  { seen: 'a neighbour outside of the frame', codes: [codeAt(420, 'neighbour')], read: [] },
  { seen: 'a neighbour that is not even shown', codes: [codeAt(200, 'neighbour')], read: [] },
  {
    seen: 'a carton’s code',
    codes: [codeAt(640, '17891234567892', 'itf')],
    read: ['17891234567892'],
  },
  { seen: 'half of it', codes: [codeAt(640, '17891234', 'itf')], read: [] },
])('a phone held upright sees $seen, and reads $read', async ({ codes, read }) => {
  const closing = new AbortController();
  const detect = vi.fn(async () => {
    closing.abort();
    return [] as typeof codes;
  });
  detect.mockResolvedValueOnce(codes);
  const Platform = class {
    static getSupportedFormats = async () => ['ean_13', 'itf'];
    detect = detect;
  };
  vi.stubGlobal('BarcodeDetector', Platform);
  getUserMedia.mockResolvedValue({ getTracks: () => [] });
  const video = Object.defineProperties(document.createElement('video'), {
    srcObject: { value: null, writable: true },
    readyState: { value: 4 },
    videoWidth: { value: 720 },
    videoHeight: { value: 1280 },
    clientWidth: { value: 320 },
    clientHeight: { value: 240 },
  });
  const onRead = vi.fn();
  const { readFromCamera } = await import('./readFromCamera.ts');
  await readFromCamera(video, { signal: closing.signal, onReady: () => {}, onRead });
  expect(onRead.mock.calls).toEqual(read.map((code) => [code]));
});
