import type { SVGProps } from 'react';

/** What every imported icon is made of: an outline in the colour of the text, a little larger than it. */
export function drawnIcon(outline: string) {
  return (props: SVGProps<SVGSVGElement>) => (
    // biome-ignore lint/a11y/noSvgWithoutTitle: whoever uses an icon names it or hides it.
    <svg viewBox="0 0 256 256" width="1.25em" height="1.25em" {...props}>
      <path fill="currentColor" d={outline} />
    </svg>
  );
}
