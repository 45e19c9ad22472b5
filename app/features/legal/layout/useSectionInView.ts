import { useEffect, useState } from 'react';

/** Distance from the top of the window, in pixels. A section counts as being read once its top has passed this line. */
const readingLine = 120;

export function useSectionInView(sections: readonly { id: string }[]): string | undefined {
  const [inView, setInView] = useState(sections[0]?.id);
  useEffect(() => {
    let frame = 0;
    function look() {
      frame = 0;
      setInView(findSectionInView(sections));
    }
    const lookSoon = () => {
      frame ||= requestAnimationFrame(look);
    };
    look();
    addEventListener('scroll', lookSoon, { passive: true });
    addEventListener('resize', lookSoon);
    return () => {
      removeEventListener('scroll', lookSoon);
      removeEventListener('resize', lookSoon);
      cancelAnimationFrame(frame);
    };
  }, [sections]);
  return inView;
}

function findSectionInView(sections: readonly { id: string }[]): string | undefined {
  // At the bottom of the page, the last section counts, because a short one never reaches the line.
  const foot = document.documentElement.scrollHeight - innerHeight;
  if (scrollY > 0 && scrollY >= foot - 2) return sections.at(-1)?.id;

  const begun = sections.filter(({ id }) => {
    const top = document.getElementById(id)?.getBoundingClientRect().top;
    return top !== undefined && top <= readingLine;
  });
  return (begun.at(-1) ?? sections[0])?.id;
}
