import { initialsOf } from '@torvi/contracts';
import { useState } from 'react';
import { cx } from '../lib/cx.ts';
import { initialsClasses, pictureClasses } from './markClasses.ts';

/** Background colours. White text has a contrast of at least 4.5:1 on each of them. */
const palette = [
  '#6b4eff',
  '#2457d6',
  '#0b7d57',
  '#b8236b',
  '#b4460c',
  '#475266',
  '#8a3fd1',
  '#0e7490',
] as const;

interface AvatarProps {
  name: string;
  src?: string | null | undefined;
  /** Width and height in pixels. */
  size?: number | undefined;
  className?: string | undefined;
}

/**
 * Shows the picture of a person or store. Without one, or if it can't be loaded, shows initials on a colour that
 * depends only on the name.
 */
export function Avatar({ name, src, size = 40, className }: AvatarProps) {
  const [unreadable, setUnreadable] = useState<string>();
  const box = { width: size, height: size };
  const classes = cx('k:shrink-0 k:rounded-full', className);
  if (src && src !== unreadable) {
    return (
      <img
        src={src}
        alt=""
        onError={() => setUnreadable(src)}
        style={box}
        className={cx(pictureClasses, classes)}
      />
    );
  }

  return (
    <span
      aria-hidden="true"
      className={cx(initialsClasses, 'k:text-on-primary', classes)}
      style={{ ...box, backgroundColor: avatarColor(name), fontSize: Math.max(11, size * 0.38) }}
    >
      {initialsOf(name)}
    </span>
  );
}

export function avatarColor(name: string): string {
  const hash = Array.from(name).reduce(
    (sum, character) => (Math.imul(sum, 31) + character.charCodeAt(0)) >>> 0,
    0,
  );
  return palette[hash % palette.length] ?? palette[0];
}
