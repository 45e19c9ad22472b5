import { useMemo } from 'react';
import { drawQrCode } from './drawQrCode.ts';

/** Returns the data URL of a text's QR code. Undefined: there is no text, or the text is too long. */
export function useQrDataUrl(text: string | null | undefined, width = 480): string | undefined {
  return useMemo(() => (text ? pictureOf(text, width) : undefined), [text, width]);
}

function pictureOf(text: string, width: number): string | undefined {
  try {
    return drawQrCode(text, width).toDataURL();
  } catch {
    return undefined;
  }
}
