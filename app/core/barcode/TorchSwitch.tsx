import { IconButton } from '@torvi/ui';
import { type RefObject, useEffect, useState } from 'react';
import Flashlight from '~icons/ph/flashlight';
import FlashlightOn from '~icons/ph/flashlight-fill';

declare global {
  // `torch` is known to browsers on phones, but missing in TypeScript's own types.
  interface MediaTrackCapabilities {
    torch?: boolean;
  }
  interface MediaTrackConstraintSet {
    torch?: boolean;
  }
}

interface TorchSwitchProps {
  /** Video element that already shows the camera. */
  video: RefObject<HTMLVideoElement | null>;
  className?: string | undefined;
}

/** Switches the camera's light on and off. Shows nothing on devices without one. */
export function TorchSwitch({ video, className }: TorchSwitchProps) {
  const [track, setTrack] = useState<MediaStreamTrack>();
  const [isOn, setOn] = useState(false);
  useEffect(() => setTrack(trackWithTorch(video.current)), [video]);
  if (!track) return null;

  const toggle = () =>
    track.applyConstraints({ advanced: [{ torch: !isOn }] }).then(
      () => setOn(!isOn),
      () => {}, // The light can't be switched, and stays as it is.
    );
  return (
    <IconButton
      variant="on-dark"
      aria-label={isOn ? 'Desligar lanterna' : 'Ligar lanterna'}
      onClick={toggle}
      className={className}
    >
      {isOn ? <FlashlightOn className="text-accent" /> : <Flashlight />}
    </IconButton>
  );
}

function trackWithTorch(video: HTMLVideoElement | null): MediaStreamTrack | undefined {
  const stream = video?.srcObject;
  const track = stream && 'getVideoTracks' in stream ? stream.getVideoTracks()[0] : undefined;
  return track?.getCapabilities?.().torch ? track : undefined;
}
