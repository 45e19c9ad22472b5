import { cx, Spinner } from '@torvi/ui';
import type { ReactNode } from 'react';
import CameraSlash from '~icons/ph/camera-slash';
import type { BarcodeFormat } from './formats.ts';
import { aimingFrame } from './readFromCamera.ts';
import { TorchSwitch } from './TorchSwitch.tsx';
import { type CameraFailure, useBarcodeCamera } from './useBarcodeCamera.ts';

interface BarcodeCameraProps {
  active: boolean;
  /** Barcode formats to read. Must be a constant, since a new array restarts the camera. Absent: the usual formats. */
  formats?: readonly BarcodeFormat[] | undefined;
  onRead: (code: string) => void;
  failureTexts: Readonly<Record<CameraFailure, string>>;
  className?: string | undefined;
  /** Content shown on top of the camera picture. */
  children?: ReactNode;
}

/** Shows the camera picture, with a frame in which the user holds the barcode. */
export function BarcodeCamera({
  active,
  formats,
  onRead,
  failureTexts,
  className,
  children,
}: BarcodeCameraProps) {
  const [state, video] = useBarcodeCamera({ active, formats, onRead });
  const isOn = state === 'scanning';

  return (
    <div
      data-theme="dark"
      className={cx(
        'k:relative k:grid k:aspect-4/3 k:place-items-center k:overflow-hidden k:rounded-2xl k:bg-dark',
        className,
      )}
    >
      <video
        ref={video}
        muted
        playsInline
        className={cx(
          'absolute inset-0 size-full object-cover transition-opacity duration-base',
          !isOn && 'opacity-0',
        )}
      />
      {isOn && (
        <>
          <AimingFrame />
          <TorchSwitch video={video} className="absolute top-2 right-2 bg-scrim" />
        </>
      )}
      {state === 'starting' && (
        <p role="status" className="flex items-center gap-2.5 text-label text-on-dark-2">
          <Spinner />
          Abrindo a câmera...
        </p>
      )}
      {state !== 'starting' && !isOn && (
        <div role="alert" className="grid max-w-72 justify-items-center gap-3 px-4 text-center">
          <CameraSlash aria-hidden="true" className="size-8 text-on-dark-2" />
          <p className="text-label">{failureTexts[state]}</p>
        </div>
      )}
      {children}
    </div>
  );
}

/** Shows the frame, and darkens the picture around it. */
function AimingFrame() {
  return (
    <div
      aria-hidden="true"
      style={{ width: `${aimingFrame.width * 100}%`, height: `${aimingFrame.height * 100}%` }}
      className="relative animate-appear rounded-xl border-2 border-on-dark outline-[40rem] outline-scrim"
    >
      <div className="absolute inset-x-4 top-1/2 h-0.5 -translate-y-1/2 animate-pulse rounded-full bg-accent motion-reduce:animate-none" />
    </div>
  );
}
