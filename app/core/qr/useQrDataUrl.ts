import { useMemo } from 'react';
import { drawQrCode } from './drawQrCode.ts';

/** A text as the picture of a QR code, or nothing when there is none or it is too long for one. */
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
