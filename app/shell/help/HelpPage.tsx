import { cx } from '@torvi/ui';
import { useState } from 'react';
import { useScrollToHash } from '#core/browser/useScrollToHash.ts';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ComputerUse } from './ComputerUse.tsx';
import { FaqSection } from './FaqSection.tsx';
import { FeedbackForm } from './FeedbackForm.tsx';
import { HelpHero } from './HelpHero.tsx';
import { InstallGuide } from './InstallGuide.tsx';
import { SaleShortcuts } from './SaleShortcuts.tsx';
import { SupportContact } from './SupportContact.tsx';
import { hasSupport, support } from './support.ts';

export function HelpPage() {
  useScrollToTopOnNavigate();
  useScrollToHash();
  return (
    <PageScaffold title="Ajuda" className="grid grid-cols-1 gap-4">
      <Questions />
      <div className="mt-4 grid gap-4 lg:grid-cols-2">
        <InstallGuide />
        <ComputerUse hasSupport={hasSupport} />
      </div>
      <SaleShortcuts />
      <div className={cx('grid gap-4', hasSupport && 'lg:grid-cols-[1fr_1.3fr]')}>
        {hasSupport && <SupportContact {...support} />}
        <FeedbackForm />
      </div>
    </PageScaffold>
  );
}

/** A separate component, so that typing in the search doesn't render the whole page again. */
function Questions() {
  const [search, setSearch] = useState('');
  return (
    <>
      <HelpHero search={search} onSearch={setSearch} hasSupport={hasSupport} />
      <FaqSection search={search} hasSupport={hasSupport} />
    </>
  );
}
