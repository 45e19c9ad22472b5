/*
 * Shows the shipping rules as a settings card and turns what the user does into a new list for
 * onChange. The list itself belongs to the parent; the only state held here is the rule that the
 * sheet was opened with. Toggling and reordering report a new list at once, while new rules,
 * templates and edits go through the sheet first and reach the list when it calls onApply. Errors
 * come in for the whole list, and a row gets the first one filed under its index.
 */
import {
  countLabel,
  deliveryLimits,
  type FieldMessages,
  type ShippingRule,
} from '@torvi/contracts';
import { Badge, Button, EmptyState, lateSheet, moveItem, SortableList } from '@torvi/ui';
import { useState } from 'react';
import { withUpserted } from '#core/form/mergeThreeWay.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import MapTrifold from '~icons/ph/map-trifold-fill';
import Plus from '~icons/ph/plus-bold';
import { RuleRow } from './RuleRow.tsx';
import { emptyRule, ruleTemplates } from './ruleTemplates.ts';

/**
 * The dynamic import keeps the sheet out of the static imports, so a bundler can load its code
 * separately. The function picks the named export, since import() resolves to the whole module.
 */
const RuleSheet = lateSheet(async () => (await import('./RuleSheet.tsx')).RuleSheet);

interface RulesSectionProps {
  rules: readonly ShippingRule[];
  /**
   * Receives the complete new list, in order, and not just the rule that changed.
   */
  onChange: (rules: ShippingRule[]) => void;
  /** Error messages by field path: "rules.2", "rules.2.cities.0.city". */
  errors: FieldMessages;
}

/** Edits the rules for free or cheaper delivery. Their order matters, since only the first matching rule applies. */
export function RulesSection({ rules, onChange, errors }: RulesSectionProps) {
  const { company } = useMe();
  const today = useToday();
  // Null means that the sheet is closed. Otherwise this is the rule as it was when the sheet
  // opened, which is also handed to withUpserted as the base when the edit is applied.
  const [edited, setEdited] = useState<ShippingRule | null>(null);
  // Blocks the "Nova regra" button and the templates, but not editing, moving or toggling, which
  // don't make the list longer.
  const isFull = rules.length >= deliveryLimits.rules;

  // Puts the given rules in the place of the one with this id: one rule swaps it, an empty array
  // removes it. With the ids a, b, c, replace('b', []) leaves a and c. The other rules keep their
  // positions, and with them their priority.
  const replace = (id: string, changed: ShippingRule[]) =>
    onChange(rules.flatMap((rule) => (rule.id === id ? changed : [rule])));

  // Serves both dragging and the step buttons of a row. A row passes a step relative to its own
  // index, so a step of -1 at index 2 becomes move(2, 1).
  const move = (from: number, to: number) => onChange(moveItem(rules, from, to));

  // The sheet stays mounted and opens whenever a rule is set, so it needs emptyRule as a stand-by
  // while closed. It offers removal only for a rule that has an id, because replace finds its
  // target by id.
  return (
    <SettingsCard
      id="regras"
      icon={<MapTrifold />}
      title="Regras de frete por região"
      badge={rules.length > 0 && <Badge>{countText(rules)}</Badge>}
      description="Frete grátis ou com desconto por cidade, estado, faixa de CEP ou raio da loja."
      action={
        <Button
          variant="soft"
          size="sm"
          leftIcon={<Plus />}
          disabled={isFull}
          onClick={() => setEdited(emptyRule)}
        >
          Nova regra
        </Button>
      }
    >
      <p className="text-ink-2 text-label">
        Para cada forma de entrega, vale a <b className="text-ink">primeira regra da lista</b> que
        servir para o pedido. Arraste ou use as setas para mudar a ordem.
      </p>
      {rules.length === 0 ? (
        <EmptyState
          compact
          title="Nenhuma regra ainda"
          description="Comece por um modelo abaixo. Você ajusta os valores antes de salvar."
        />
      ) : (
        <SortableList
          items={rules}
          getKey={({ id }) => id}
          onReorder={move}
          className="-mx-4 border-line border-y sm:-mx-5"
          itemClassName="not-first:border-t border-line"
          renderItem={(rule, { index, handleProps }) => (
            <RuleRow
              rule={rule}
              index={index}
              isLast={index === rules.length - 1}
              today={today}
              error={errorOf(errors, index)}
              handleProps={handleProps}
              onEdit={() => setEdited(rule)}
              onToggle={(active) => replace(rule.id, [{ ...rule, active }])}
              onMove={(step) => move(index, index + step)}
            />
          )}
        />
      )}
      <div className="grid gap-2">
        <h3 className="font-medium text-label">Modelos prontos</h3>
        <div className="grid gap-2 @min-[34rem]:grid-cols-3">
          {ruleTemplates(company).map(({ title, description, rule }) => (
            <button
              key={title}
              type="button"
              disabled={isFull}
              onClick={() => setEdited(rule)}
              className="grid content-start gap-0.5 rounded-lg border border-line p-3 text-left text-label transition-colors duration-fast hover:border-line-strong hover:bg-surface-2 disabled:opacity-45"
            >
              <span className="font-semibold text-pretty">{title}</span>
              <span className="text-caption text-pretty text-ink-3">{description}</span>
            </button>
          ))}
        </div>
      </div>
      <RuleSheet
        open={edited !== null}
        onOpenChange={(open) => !open && setEdited(null)}
        rule={edited ?? emptyRule}
        onApply={(rule) => onChange(withUpserted(rules, rule, edited ?? emptyRule))}
        onRemove={edited?.id ? () => replace(edited.id, []) : undefined}
      />
    </SettingsCard>
  );
}

/**
 * Gives "3 regras" if all three rules are active, but "2 de 3 ativas" if one is paused. The caller
 * leaves out the badge for an empty list.
 */
function countText(rules: readonly ShippingRule[]): string {
  const active = rules.filter((rule) => rule.active).length;
  return active === rules.length
    ? countLabel(active, 'regra', 'regras')
    : `${active} de ${rules.length} ativas`;
}

/** Returns the first error message for a rule or any of its fields. */
function errorOf(errors: FieldMessages, index: number): string | undefined {
  // The dot after the path matters: without it, "rules.1" would also match the errors of
  // "rules.10".
  const path = `rules.${index}`;
  return Object.entries(errors).find(([name]) => name === path || name.startsWith(`${path}.`))?.[1];
}
