import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { BarcodeFormat } from './formats.ts';
import { readFromCamera } from './readFromCamera.ts';

/** State of the camera. `denied`, `missing` and `failed` are the reasons why there is no picture. */
type CameraState = 'starting' | 'scanning' | CameraFailure;
export type CameraFailure = 'denied' | 'missing' | 'failed';

interface BarcodeCameraOptions {
  active: boolean;
  /** Barcode formats to read. Must be a constant, since a new array restarts the camera. Absent: the usual formats. */
  formats?: readonly BarcodeFormat[] | undefined;
  onRead: (code: string) => void;
}

/**
 * Reads barcodes with the camera. Returns the camera's state, and the ref for the video element that shows the picture.
 */
export function useBarcodeCamera({
  active,
  formats,
  onRead,
}: BarcodeCameraOptions): [CameraState, RefObject<HTMLVideoElement | null>] {
  const video = useRef<HTMLVideoElement>(null);
  const [state, setState] = useState<CameraState>('starting');
  const report = useEffectEvent(onRead);

  useEffect(() => {
    if (!active || !video.current) return;
    const closing = new AbortController();
    const { signal } = closing;
    setState('starting');
    readFromCamera(video.current, {
      formats,
      signal,
      onReady: () => setState('scanning'),
      onRead: (code) => report(code),
    }).catch((failure: unknown) => {
      if (!signal.aborted) setState(reasonOf(failure));
    });
    return () => closing.abort();
  }, [active, formats]);

  return [state, video];
}

function reasonOf(failure: unknown): CameraFailure {
  const name = failure instanceof DOMException ? failure.name : '';
  if (name === 'NotAllowedError' || name === 'SecurityError') return 'denied';
  return name === 'NotFoundError' ? 'missing' : 'failed';
}
