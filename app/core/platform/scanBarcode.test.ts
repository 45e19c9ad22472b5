// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ScannedCode, ScannerPlugin } from './shells.ts';

const scan = vi.fn<ScannerPlugin['scan']>();

async function inShell(scanner?: Partial<ScannerPlugin>) {
  vi.resetModules();
  if (scanner) window.torviMobile = { platform: 'android', scanner: { scan, ...scanner } };
  return import('./scanBarcode.ts');
}

beforeEach(() => {
  scan.mockReset().mockResolvedValue([]);
});
afterEach(() => {
  delete window.torviMobile;
  vi.useRealTimers();
});

test('outside the mobile shell there is no native reader', async () => {
  const { canScanNatively, scanBarcode } = await inShell();
  expect(canScanNatively()).toBe(false);
  expect(await scanBarcode()).toEqual({
    status: 'unavailable',
    message: 'O leitor da câmera do celular só funciona no app Torvi.',
  });
});

test.each<[string, ScannedCode[], object]>([
  ['a code', [{ rawValue: ' 789 ', format: 'EAN_13' }], { value: '789', format: 'ean_13' }],
  [
    'a blank raw value',
    [{ rawValue: ' ', displayValue: 'A1', format: 'QR_CODE' }],
    { value: 'A1' },
  ],
  ['another format', [{ rawValue: 'A1', format: 'AZTEC' }], { value: 'A1', format: 'outro' }],
  ['nothing', [], { status: 'cancelled' }],
])('a scan that returns %s', async (_, codes, result) => {
  scan.mockResolvedValue(codes);
  const { scanBarcode } = await inShell({});
  expect(await scanBarcode()).toMatchObject(result);
});

test('asks for the given formats, or for the eight usual ones', async () => {
  const { scanBarcode } = await inShell({});
  await scanBarcode({ formats: ['code_93', 'aztec'] });
  expect(scan).toHaveBeenLastCalledWith({ formats: ['CODE_93'], autoZoom: true });
  await scanBarcode({ formats: [] });
  expect(scan.mock.lastCall?.[0].formats).toHaveLength(8);
});

test.each([
  ['User canceled the scan', 'cancelled'],
  ['Google Play services missing', 'unavailable'],
  ['Camera broke', 'error'],
])('a failure "%s" is told as %s', async (message, status) => {
  scan.mockRejectedValue({ message });
  const { scanBarcode } = await inShell({});
  expect(await scanBarcode()).toMatchObject({ status });
});

test('a reader module that never finishes installing gives up after two minutes', async () => {
  vi.useFakeTimers();
  const progress = vi.fn();
  const { scanBarcode } = await inShell({
    isModuleAvailable: async () => false,
    installModule: async () => {},
    onInstallProgress: async (listener) => {
      listener({ state: 2, progress: 40 });
      return () => {};
    },
  });
  const result = scanBarcode({ onInstallProgress: progress });
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await result).toMatchObject({
    status: 'unavailable',
    message: expect.stringContaining('Confira a internet'),
  });
  expect(progress.mock.calls).toEqual([[null], [40]]);
});

test('a module that is installed already is used at once', async () => {
  scan.mockResolvedValue([{ rawValue: '789', format: 'EAN_13' }]);
  const { scanBarcode } = await inShell({
    isModuleAvailable: async () => false,
    installModule: async () => Promise.reject(new Error('Module already installed')),
  });
  expect(await scanBarcode()).toMatchObject({ status: 'ok' });
});
