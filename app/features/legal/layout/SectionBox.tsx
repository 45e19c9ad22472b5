import { Collapsible } from '@torvi/ui';
import { useState } from 'react';
import type { LegalSection } from './documents.ts';
import { goToSection, SectionNav } from './SectionNav.tsx';

/** The list of sections where there is no room beside the text. */
export function SectionBox({
  sections,
  inView,
}: {
  sections: readonly LegalSection[];
  inView: string | undefined;
}) {
  const [picks, setPicks] = useState(0);

  function pick(id: string) {
    // A new box is a closed one. The text moves up with it, so the way is measured after that.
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
