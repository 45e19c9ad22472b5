/*
 * Paints a box seen from one corner, with three coloured dots floating above it. Left faces use
 * the lighter cardboard tones and right faces the darker ones, which gives the box its depth. Only
 * the dots follow the theme.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Colours of the box, which are the same in both themes. */
const cardboard = {
  flap: '#E2B985',
  flapInShade: '#D6A970',
  front: '#C99A66',
  side: '#B5854F',
  inside: '#8F6539',
};

/** Draws an empty open box, for lists without results. */
export function IlloOpenBox(props: IllustrationProps) {
  // The walls meet at x 120. The inside and the rear flaps follow them, and the front flaps come
  // last because they fold down over the upper edges of the walls.
  return (
    <Illustration {...props}>
      <path d="m66 88 54 18v52l-54-20Z" fill={cardboard.front} />
      <path d="m174 88-54 18v52l54-20Z" fill={cardboard.side} />
      <path d="m66 88 54-18 54 18-54 18Z" fill={cardboard.inside} />
      <path d="M66 88 44 74l54-18 22 14Z" fill={cardboard.flap} />
      <path d="m174 88 22-14-54-18-22 14Z" fill={cardboard.flapInShade} />
      <path d="m66 88 54 18-16 16-56-19Z" fill={cardboard.flap} />
      <path d="m174 88-54 18 16 16 56-19Z" fill={cardboard.flapInShade} />
      <circle cx="96" cy="40" r="8" fill={color.primary} />
      <circle cx="128" cy="26" r="6" fill={color.gold} />
      <circle cx="150" cy="44" r="7" fill={color.accent} />
    </Illustration>
  );
}
