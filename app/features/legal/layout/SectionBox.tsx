import { Collapsible } from '@torvi/ui';
import { useState } from 'react';
import type { LegalSection } from './documents.ts';
import { goToSection, SectionNav } from './SectionNav.tsx';

/** Shows the table of contents in a collapsible box above the text, for screens without room beside it. */
export function SectionBox({
  sections,
  inView,
}: {
  sections: readonly LegalSection[];
  inView: string | undefined;
}) {
  const [picks, setPicks] = useState(0);

  function pick(id: string) {
    // A new `key` closes the box, and the text below moves up. Scrolling starts in the next frame, when the section is
    // in its final position.
    setPicks(picks + 1);
    requestAnimationFrame(() => goToSection(id));
  }

  return (
    <nav aria-label="Nesta página" className="lg:hidden print:hidden">
      <Collapsible
        key={picks}
        title={
          <>
            Nesta página <span className="font-normal text-ink-3">· {sections.length} seções</span>
          </>
        }
      >
        <SectionNav sections={sections} inView={inView} onPick={pick} />
      </Collapsible>
    </nav>
  );
}
