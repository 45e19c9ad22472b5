/*
 * Draws one shipping rule as a row of a sortable list. The row keeps no state: name, switch
 * position and place come from the props, and each action goes back to the parent through a
 * callback. Order can be changed by the drag handle or by the arrow buttons, which call `onMove`
 * with one step.
 */
import { type DayKey, type ShippingRule, shippingRuleBadge } from '@torvi/contracts';
import { Badge, cx, IconButton, type SortableHandleProps, Switch } from '@torvi/ui';
import ArrowDown from '~icons/ph/arrow-down';
import ArrowUp from '~icons/ph/arrow-up';
import DotsSixVertical from '~icons/ph/dots-six-vertical-bold';
import { ruleStatus, ruleSummary } from './ruleTexts.ts';

interface RuleRowProps {
  rule: ShippingRule;
  /**
   * Counts from zero. The row shows `index + 1` as the priority, and index 0 disables the button
   * that moves the rule up.
   */
  index: number;
  /**
   * Disables the button that moves the rule down, as the row does not know how long the list is.
   */
  isLast: boolean;
  today: DayKey;
  error: string | undefined;
  /**
   * Spread first on the drag button, so the size, label and class set there win over props of the
   * same name.
   */
  handleProps: SortableHandleProps;
  onEdit: () => void;
  onToggle: (active: boolean) => void;
  /** Moves the rule up (-1) or down (1) by one place. */
  onMove: (step: -1 | 1) => void;
}

/**
 * The edit button wraps the texts only. The handle, switch and arrows are its siblings, so using
 * them does not also call `onEdit`, and no button sits inside another.
 */
export function RuleRow({
  rule,
  index,
  isLast,
  today,
  error,
  handleProps,
  onEdit,
  onToggle,
  onMove,
}: RuleRowProps) {
  const { name, active } = rule;
  // Can be empty, in which case no status badge is drawn beside the name.
  const status = ruleStatus(rule, today);
  // Trimmed, like the name it is compared with, so spaces at the ends do not count as a
  // difference. With both reading "Frete grátis", the "Selo" line is left out because it would
  // repeat the name.
  const badge = shippingRuleBadge(rule).trim();
  return (
    <div className="flex flex-wrap items-center gap-x-1 py-2 pr-2 pl-1 sm:flex-nowrap sm:pr-3">
      <IconButton
        {...handleProps}
        size="sm"
        aria-label={`Arrastar "${name}" para mudar a ordem`}
        className="text-ink-3"
      >
        <DotsSixVertical />
      </IconButton>
      <span
        role="img"
        aria-label={`Prioridade ${index + 1}`}
        className={cx(
          'grid size-7 shrink-0 place-items-center rounded-full font-figures font-semibold text-label',
          active ? 'bg-primary-soft text-primary-strong' : 'bg-surface-3 text-ink-3',
        )}
      >
        {index + 1}
      </span>
      <button
        type="button"
        onClick={onEdit}
        className="min-w-0 grow basis-0 rounded-md px-2 py-1.5 text-left text-label -outline-offset-2 hover:bg-surface-2"
      >
        <span className="flex flex-wrap items-center gap-x-2">
          <span className={cx('font-medium text-body wrap-anywhere', !active && 'text-ink-3')}>
            {name}
          </span>
          {status && (
            <Badge size="sm" tone={status.tone}>
              {status.label}
            </Badge>
          )}
        </span>
        <span className="block text-caption text-ink-3">{ruleSummary(rule)}</span>
        {badge !== name.trim() && (
          <span className="block text-caption text-ink-3">Selo: {badge}</span>
        )}
        {error && <span className="block font-medium text-caption text-danger">{error}</span>}
      </button>
      <div className="flex shrink-0 items-center gap-1 max-sm:w-full max-sm:justify-end max-sm:pr-1">
        <Switch
          size="sm"
          aria-label={`${active ? 'Pausar' : 'Ativar'} ${name}`}
          checked={active}
          onCheckedChange={onToggle}
        />
        <IconButton
          size="sm"
          aria-label={`Subir "${name}" na lista`}
          disabled={index === 0}
          onClick={() => onMove(-1)}
        >
          <ArrowUp />
        </IconButton>
        <IconButton
          size="sm"
          aria-label={`Descer "${name}" na lista`}
          disabled={isLast}
          onClick={() => onMove(1)}
        >
          <ArrowDown />
        </IconButton>
      </div>
    </div>
  );
}
