/*
 * Paints a banknote sticking out of a wallet, with a clasp at the right edge and a coin above it.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
  illustrationText,
} from './Illustration.tsx';

/**
 * Draws a wallet with a banknote and a coin.
 */
export function IlloWallet(props: IllustrationProps) {
  // The wallet starts at y 74 and is painted after the note, so the note seems to be inside. The
  // clasp reaches x 186, 6 units past the wallet's edge. The ring on the note has no fill of its
  // own and inherits `none` from the SVG.
  return (
    <Illustration {...props}>
      <g transform="rotate(-9 112 70)">
        <rect x="62" y="40" width="104" height="60" rx="8" fill={color.accent} />
        <circle cx="114" cy="62" r="11" stroke={color.ink} strokeWidth="4" opacity="0.3" />
      </g>
      <rect x="50" y="74" width="130" height="78" rx="15" fill={color.primary} />
      <path
        d="M64 87h98"
        stroke="#FFFFFF"
        strokeWidth="3"
        strokeLinecap="round"
        strokeDasharray="1 8"
        opacity="0.6"
      />
      <path d="M152 99h28a6 6 0 0 1 6 6v18a6 6 0 0 1-6 6h-28a15 15 0 0 1 0-30Z" fill={color.ink} />
      <circle cx="155" cy="114" r="5.5" fill={color.gold} />

      <circle cx="186" cy="56" r="19" fill={color.gold} stroke={color.blob} strokeWidth="4" />
      <text x="186" y="64" fontSize="23" fill="var(--color-on-gold, #2A1C00)" {...illustrationText}>
        $
      </text>
    </Illustration>
  );
}
