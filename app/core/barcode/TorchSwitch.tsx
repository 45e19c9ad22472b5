import { IconButton } from '@torvi/ui';
import { type RefObject, useEffect, useState } from 'react';
import Flashlight from '~icons/ph/flashlight';
import FlashlightOn from '~icons/ph/flashlight-fill';

declare global {
  // Known to phones, not yet to TypeScript.
  interface MediaTrackCapabilities {
    torch?: boolean;
  }
  interface MediaTrackConstraintSet {
    torch?: boolean;
  }
}

interface TorchSwitchProps {
  /** Shows the camera already. */
  video: RefObject<HTMLVideoElement | null>;
  className?: string | undefined;
}

/** The light beside the camera, on devices that have one. */
export function TorchSwitch({ video, className }: TorchSwitchProps) {
  const [track, setTrack] = useState<MediaStreamTrack>();
  const [isOn, setOn] = useState(false);
  useEffect(() => setTrack(trackWithTorch(video.current)), [video]);
  if (!track) return null;

  const toggle = () =>
    track.applyConstraints({ advanced: [{ torch: !isOn }] }).then(
      () => setOn(!isOn),
      () => {}, // It stays as it is.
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
