import type { SVGProps } from 'react';

/**
 * Creates an icon component from an SVG path. The icon has the colour of the surrounding text and 1.25 times its size.
 */
export function drawnIcon(outline: string) {
  return (props: SVGProps<SVGSVGElement>) => (
    // biome-ignore lint/a11y/noSvgWithoutTitle: whoever uses an icon names it or hides it.
    <svg viewBox="0 0 256 256" width="1.25em" height="1.25em" {...props}>
      <path fill="currentColor" d={outline} />
    </svg>
  );
}
