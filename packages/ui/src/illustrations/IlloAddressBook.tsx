/*
 * Paints a book with three contact rows, index tabs and a round plus badge onto the 240 by 180
 * canvas of `Illustration`, which also receives the caller's SVG props. Shapes are painted in
 * source order, so later ones cover earlier ones.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Draws an address book with a plus sign, for lists without customers or suppliers. */
export function IlloAddressBook(props: IllustrationProps) {
  // The tabs must come before the book, which covers their left part: they span x 150 to 184 and
  // the book ends at 168, so 16 units stick out.
  return (
    <Illustration {...props}>
      {[43, 67, 91, 115].map((y) => (
        <rect key={y} x="150" y={y} width="34" height="19" rx="6" fill={color.primary} />
      ))}
      <rect
        x="66"
        y="30"
        width="102"
        height="122"
        rx="11"
        fill={color.paper}
        stroke={color.line}
        strokeWidth="2.5"
      />
      <path d="M80 31.5v119" stroke={color.line} strokeWidth="2.5" />
      <Contact y={58} avatar={color.line} />
      <Contact y={91} avatar={color.gold} />
      <Contact y={124} avatar={color.line} />

      <circle cx="68" cy="140" r="18" fill={color.primary} stroke={color.blob} strokeWidth="5" />
      <path d="M68 132v16M60 140h16" stroke="#FFFFFF" strokeWidth="5" strokeLinecap="round" />
    </Illustration>
  );
}

/**
 * `y` is the middle of the avatar. The two text lines follow from it: 54 and 64 for `y` 58.
 */
function Contact({ y, avatar }: { y: number; avatar: string }) {
  return (
    <>
      <circle cx="102" cy={y} r="10" fill={avatar} />
      <path
        d={`M121 ${y - 4}h32M121 ${y + 6}h18`}
        stroke={color.line}
        strokeWidth="5"
        strokeLinecap="round"
      />
    </>
  );
}
