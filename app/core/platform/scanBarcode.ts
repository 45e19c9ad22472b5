import { type BarcodeFormat, barcodeFormats, usualBarcodeFormats } from '../barcode/formats.ts';
import { type InstallProgress, mobileBridge, type ScannerPlugin } from './shells.ts';

/** Names of the barcode formats in the phone's own scanner. */
const scannerFormats: Record<BarcodeFormat, string> = {
  ean_13: 'EAN_13',
  ean_8: 'EAN_8',
  upc_a: 'UPC_A',
  upc_e: 'UPC_E',
  code_128: 'CODE_128',
  code_39: 'CODE_39',
  code_93: 'CODE_93',
  itf: 'ITF',
  codabar: 'CODABAR',
  qr_code: 'QR_CODE',
};

type BarcodeScanResult =
  | { status: 'ok'; value: string; format: BarcodeFormat | 'outro' }
  | { status: 'cancelled' }
  | { status: 'unavailable' | 'error'; message: string };

interface ScanOptions {
  formats?: readonly string[] | undefined;
  /** Called with null when an installation starts, then with each reported progress. */
  onInstallProgress?: ((progress: number | null) => void) | undefined;
}

const installPatienceMs = 120_000;

/** Tells whether the phone's own scanner is available, so that the page needn't use the camera itself. */
export function canScanNatively(): boolean {
  return mobileBridge?.scanner !== undefined;
}

/** Reads one barcode with the phone's own scanner. Never throws: errors are part of the result. */
export async function scanBarcode({
  formats = [],
  onInstallProgress,
}: ScanOptions = {}): Promise<BarcodeScanResult> {
  const scanner = mobileBridge?.scanner;
  if (!scanner) {
    return unavailable('O leitor da câmera do celular só funciona no app Torvi.');
  }
  try {
    await prepare(scanner, onInstallProgress);
  } catch {
    return unavailable(
      'Não deu para preparar o leitor do celular. Confira a internet e tente de novo, ou digite o código.',
    );
  }
  try {
    const wanted = formats.length > 0 ? formats : usualBarcodeFormats;
    const codes = await scanner.scan({
      formats: barcodeFormats
        .filter((each) => wanted.includes(each))
        .map((each) => scannerFormats[each]),
      autoZoom: true,
    });
    for (const { rawValue, displayValue, format } of codes) {
      const value = rawValue?.trim() || displayValue?.trim();
      if (!value) continue;
      confirmByTouch();
      return {
        status: 'ok',
        value,
        format: barcodeFormats.find((each) => scannerFormats[each] === format) ?? 'outro',
      };
    }
    return { status: 'cancelled' };
  } catch (failure) {
    return resultOfFailure(failure);
  }
}

/** Installs the scanner's module on Android phones that lack it. */
async function prepare(scanner: ScannerPlugin, onProgress: ScanOptions['onInstallProgress']) {
  const needsModule = mobileBridge?.platform === 'android' && scanner.isModuleAvailable;
  if (!needsModule || (await scanner.isModuleAvailable?.())) return;

  onProgress?.(null);
  let cleanUp = () => {};
  const installed = new Promise<void>((resolve, reject) => {
    const follow = ({ progress, state }: InstallProgress) => {
      if (typeof progress === 'number') onProgress?.(progress);
      if (state === 4) resolve();
      if (state === 3 || state === 5) reject(new Error('The installation failed'));
    };
    const timer = setTimeout(() => reject(new Error('Timed out')), installPatienceMs);
    const listening = scanner.onInstallProgress?.(follow);
    cleanUp = () => {
      clearTimeout(timer);
      listening?.then((stop) => stop()).catch(() => {});
    };
    scanner.installModule?.().catch((failure: unknown) => {
      if (/already installed/i.test(textOf(failure))) resolve();
      else reject(failure);
    });
  });
  await installed.finally(cleanUp);
}

function resultOfFailure(failure: unknown): BarcodeScanResult {
  const text = textOf(failure);
  const isAbort = failure instanceof DOMException && failure.name === 'AbortError';
  if (isAbort || /cancel/i.test(text)) return { status: 'cancelled' };
  if (/not available|google play/i.test(text)) {
    return unavailable(
      'Este celular não tem o leitor do Google. Use o leitor do app ou digite o código.',
    );
  }
  const message = 'Não foi possível ler o código. Tente de novo ou digite o código.';
  return { status: 'error', message };
}

function unavailable(message: string): BarcodeScanResult {
  return { status: 'unavailable', message };
}

function textOf(failure: unknown): string {
  const { message } = Object(failure) as { message?: unknown };
  return typeof message === 'string' ? message : String(failure);
}

function confirmByTouch() {
  const { haptics } = mobileBridge ?? {};
  if (haptics) haptics.notify('SUCCESS').catch(() => {});
  else navigator.vibrate?.(14);
}
