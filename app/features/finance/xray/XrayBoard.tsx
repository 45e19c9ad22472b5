/*
 * Lays out the loaded report: the three answers on top, then two columns with bills and goals on
 * one side and checks, balances and receivables on the other. Each card gets its own slice of the
 * report. The one piece of state is the entry being paid: `BillsCard` sets it, `PayEntrySheet`
 * receives it, and closing the sheet clears it.
 */
import type { FinanceEntry, XrayReport } from '@torvi/contracts';
import { cx, FadeIn, StaggerItem, StaggerList } from '@torvi/ui';
import { useState } from 'react';
import { useToday } from '#core/session/useToday.ts';
import { PayEntrySheet } from '../shared/PayEntrySheet.tsx';
import { BalancesCard } from './BalancesCard.tsx';
import { BillsCard } from './BillsCard.tsx';
import { CashCard } from './CashCard.tsx';
import { ChecksCard } from './ChecksCard.tsx';
import { isProblem } from './isProblem.ts';
import { MonthGoalCard } from './MonthGoalCard.tsx';
import { ReceivablesTile } from './ReceivablesTile.tsx';
import { ResultCard } from './ResultCard.tsx';
import { SalesCard } from './SalesCard.tsx';

export function XrayBoard({ report }: { report: XrayReport }) {
  const today = useToday();
  // Null means that no entry is being paid. The sheet stays mounted and is controlled through this
  // value alone.
  const [paying, setPaying] = useState<FinanceEntry | null>(null);
  const { checks } = report;
  // Uses the same predicate as `ChecksCard`, so the card's position agrees with its content.
  const hasProblems = checks.some(isProblem);
  // Placed at one of two spots: at the top of its column when there are problems, at the bottom
  // otherwise. Moving between the two remounts the card, which folds its list of passed checks
  // again.
  const checksCard = <ChecksCard checks={checks} />;

  return (
    <div className="grid grid-cols-1 gap-3 lg:gap-4">
      <section aria-label="As três respostas do mês">
        {/* The three cards share their grid rows, so that their parts stay aligned if one has a longer text. */}
        <StaggerList className="grid grid-cols-1 gap-3 lg:grid-cols-2 lg:gap-4 xl:grid-cols-3 xl:grid-rows-[auto_auto_1fr_auto] xl:gap-y-0">
          <StaggerItem className={answerClasses}>
            <SalesCard sold={report.sold} />
          </StaggerItem>
          <StaggerItem className={answerClasses}>
            <CashCard cash={report.cash} isCurrentMonth={report.isCurrentMonth} />
          </StaggerItem>
          <StaggerItem className={cx(answerClasses, 'lg:max-xl:col-span-2')}>
            <ResultCard result={report.result} month={report.month} />
          </StaggerItem>
        </StaggerList>
      </section>
      <FadeIn
        delay={0.08}
        className="grid grid-cols-1 items-start gap-3 lg:gap-4 xl:grid-cols-[minmax(0,7fr)_minmax(0,5fr)] 2xl:grid-cols-[minmax(0,2fr)_minmax(0,1fr)]"
      >
        <div className="grid grid-cols-1 gap-3 lg:gap-4">
          <BillsCard bills={report.bills} today={today} onPay={setPaying} />
          <MonthGoalCard report={report} />
        </div>
        <div className="grid grid-cols-1 gap-3 lg:gap-4">
          {hasProblems && checksCard}
          <BalancesCard balances={report.balances} />
          <ReceivablesTile receivables={report.receivables} />
          {!hasProblems && checksCard}
        </div>
      </FadeIn>
      <PayEntrySheet entry={paying} onClose={() => setPaying(null)} />
    </div>
  );
}

/**
 * The span of 4 must match the four row tracks declared on the surrounding list, as the subgrid
 * takes its rows from there. Below the `xl` width the cards have rows of their own.
 */
const answerClasses = 'grid grid-cols-1 xl:row-span-4 xl:grid-rows-subgrid';
