/*
 * Shows the progress of one month and edits its targets. State holds just the targets changed
 * since the last save; they are laid over the saved goal for display and sent on their own when
 * saving. A successful save clears them, so the saved goal shows through again. Removing the goal
 * takes the same path, with noTargets as the changes. Without the permission, the cards get no
 * onChange and the buttons aren't rendered.
 */
import { type GoalTargets, type MonthKey, type MonthlyGoal, monthName } from '@torvi/contracts';
import { BottomBar, BottomSpacer, Button, Card, toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import CalendarBlank from '~icons/ph/calendar-blank';
import Target from '~icons/ph/target';
import { noTargets, useGoalList, useSaveGoal } from '../api/goals.ts';
import { GoalCard } from './GoalCard.tsx';
import { goalMetrics, sameTargets } from './goalMetrics.ts';

interface GoalEditorProps {
  progress: MonthlyGoal;
  thisMonth: MonthKey;
  /** True: another month is loading. Nothing can be saved meanwhile, since the previous month is still shown. */
  isWaiting: boolean;
}

/** Progress of a future month. Always zero: otherwise bills already entered for that month would show as a loss. */
const notBegun = { actual: 0, projected: null };

export function GoalEditor({ progress, thisMonth, isWaiting }: GoalEditorProps) {
  const { month, goal, daysElapsed, daysInMonth } = progress;
  const mayManage = usePermission('finance.manage');
  // A missing key means "not touched", a null means "cleared". With a saved revenue target of
  // 500000, {} still shows 500000, but { revenueCents: null } shows an empty field.
  const [typed, setTyped] = useState<Partial<GoalTargets>>({});
  // The order matters, since later spreads win: defaults, then the saved goal, then the edits.
  // Spreading a null goal adds nothing, so noTargets fills the gaps.
  const targets = { ...noTargets, ...goal, ...typed };
  const save = useSaveGoal();
  const isDesktop = useIsDesktop();
  // Editing is locked during a save too, because its success clears the edits, including those
  // typed while it ran.
  const isLocked = isWaiting || save.isPending;

  // Takes the changes as an argument, since removing the goal sends noTargets instead of what was
  // typed. The month is that of the progress on screen.
  const send = (changes: Partial<GoalTargets>) =>
    save.mutate(
      { month, typed: changes },
      {
        // Edits are cleared only on success, so a failed save keeps them in the form. The message
        // depends on the goal in the response, not on the button that was pressed.
        onSuccess: (saved) => {
          setTyped({});
          const description = `Acompanhe no Raio-X de ${monthName(month)}.`;
          if (saved.goal) toast.success('Meta salva', { description });
          else toast.success('Meta removida');
        },
      },
    );

  // Built once and placed in the footer on desktop or in the bottom bar otherwise. Saving compares
  // the resulting targets, not the keystrokes: typing a value and then restoring the old one
  // disables the button again.
  const buttons = mayManage && (
    <>
      {goal && (
        <Button variant="ghost" disabled={isLocked} onClick={() => send(noTargets)}>
          Remover meta
        </Button>
      )}
      <Button
        size={isDesktop ? 'md' : 'lg'}
        className="max-lg:grow"
        leftIcon={<Target />}
        loading={save.isPending}
        disabled={isLocked || sameTargets(targets, goal)}
        onClick={() => send(typed)}
      >
        Salvar meta
      </Button>
    </>
  );

  // Months are compared as keys, so their order must be the order of time. The updater function
  // keeps the edits made in the other cards.
  return (
    <div className="grid gap-4">
      {mayManage && !goal && <EarlierGoal month={month} disabled={isLocked} onUse={setTyped} />}
      <div className="grid gap-4 sm:grid-cols-2">
        {goalMetrics.map((metric) => (
          <GoalCard
            key={metric.target}
            metric={metric}
            progress={month > thisMonth ? notBegun : progress[metric.progress]}
            isCurrent={month === thisMonth}
            target={targets[metric.target]}
            disabled={isLocked}
            onChange={
              mayManage
                ? (target) => setTyped((others) => ({ ...others, [metric.target]: target }))
                : undefined
            }
          />
        ))}
      </div>
      <footer className="flex flex-wrap items-center gap-3">
        <p className="flex min-w-0 grow items-center gap-2 text-label text-ink-2">
          <CalendarBlank aria-hidden="true" className="size-4.5 shrink-0" />
          <span>
            {month === thisMonth
              ? `Dia ${daysElapsed} de ${daysInMonth}.`
              : month > thisMonth
                ? 'Mês ainda não começou.'
                : 'Mês encerrado.'}{' '}
            Vazio = sem meta naquele item.
          </span>
        </p>
        {isDesktop && buttons}
      </footer>
      {mayManage && !isDesktop && (
        <>
          <BottomSpacer />
          <BottomBar>{buttons}</BottomBar>
        </>
      )}
    </div>
  );
}

interface EarlierGoalProps {
  month: MonthKey;
  disabled: boolean;
  /**
   * Receives the copied targets as edits: they fill the form, and nothing is stored until the user
   * saves.
   */
  onUse: (targets: GoalTargets) => void;
}

/** Offers to copy the latest goal of an earlier month. */
function EarlierGoal({ month, disabled, onUse }: EarlierGoalProps) {
  const saved = useGoalList().data ?? [];
  // Takes the last match, so the list must run from the oldest month to the newest. With goals for
  // January, March and June, May gets the one of March.
  const earlier = saved.filter((each) => each.month < month).at(-1);
  if (!earlier) return null;
  // The month is taken out so that it doesn't end up among the edits, which are sent as they are.
  const { month: earlierMonth, ...targets } = earlier;
  const name = monthName(earlierMonth);
  return (
    <Card className="flex flex-wrap items-center justify-between gap-3 p-4">
      <p className="text-label">
        Ainda sem meta para {monthName(month)}. Quer partir da meta de {name}?
      </p>
      <Button size="sm" variant="soft" disabled={disabled} onClick={() => onUse(targets)}>
        Usar a meta de {name}
      </Button>
    </Card>
  );
}
