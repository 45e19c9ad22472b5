/*
 * Edits a shipping rule in a sheet, working on a copy held in state. Field edits update the copy,
 * `checkRule` tests it on each render, and `apply` either reveals the messages or passes the
 * finished rule to `onApply` and closes the sheet. A new rule also gets a name that follows its
 * summary until the user types one. Closing without applying does not call `onApply`, so the
 * parent's rule stays as it was.
 */
import {
  deliveryLimits,
  type ShippingRule,
  shippingRuleBadge,
  shippingRuleEffectLabels,
  shippingRuleEffects,
} from '@torvi/contracts';
import {
  Badge,
  Button,
  DecimalField,
  FormSheet,
  InputField,
  MoneyField,
  Notice,
  SegmentedControl,
  SwitchRow,
} from '@torvi/ui';
import { useState } from 'react';
import { DayRangeFields } from '#core/period/DayRangeFields.tsx';
import { useToday } from '#core/session/useToday.ts';
import { newLocalSlug } from '#core/settings/newLocalSlug.ts';
import Trash from '~icons/ph/trash';
import { TitledOptions } from '../shared/TitledOptions.tsx';
import { checkRule, cleanRule } from './checkRule.ts';
import { RuleScope } from './scope/RuleScope.tsx';

interface RuleSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Rule to edit. With an empty id, a new rule is added. */
  rule: ShippingRule;
  /**
   * Gets the complete rule, trimmed, cleaned and with an id, and never one in which `checkRule`
   * found a fault.
   */
  onApply: (rule: ShippingRule) => void;
  /**
   * Undefined hides the remove button.
   */
  onRemove: (() => void) | undefined;
}

/**
 * Choices for `appliesTo`, which limits the rule to a kind of delivery. This is separate from the
 * scope, which limits it by place.
 */
const targets = [
  { value: 'all', label: 'Todas' },
  { value: 'local', label: 'Entrega própria' },
  { value: 'shipping', label: 'Correios' },
] as const;

/**
 * Looked up by effect when the options are built, so each value in `shippingRuleEffects` needs a
 * text here.
 */
const effectTexts = {
  free: 'O cliente não paga',
  percent: 'Ex.: metade do frete',
  fixed: 'Tira um valor do frete',
  fixed_price: 'O frete sai por um valor',
};
/**
 * Built once when the module loads, in the order of `shippingRuleEffects`.
 */
const effects = shippingRuleEffects.map((value) => ({
  value,
  label: shippingRuleEffectLabels[value],
  description: effectTexts[value],
}));

/** Initial value for each effect, in percent or cents. */
const usualValues = { free: 0, percent: 50, fixed: 10_00, fixed_price: 10_00 };

/**
 * Limits the badge text as well as the name.
 */
const longestName = deliveryLimits.nameLength;

/** Returns an automatic summary of the rule, ignoring the badge text that the user typed. */
const summaryOf = (rule: ShippingRule) => shippingRuleBadge({ ...rule, badge: '' });
/**
 * Cuts the summary to the length that the name field accepts. The same function fills the name and
 * later recognizes it as automatic, so a long summary that was cut still matches.
 */
const ownName = (rule: ShippingRule) => summaryOf(rule).slice(0, longestName);

/** Edits one shipping rule. The changes reach the page only once the rule is valid. */
export function RuleSheet({ open, onOpenChange, rule: start, onApply, onRemove }: RuleSheetProps) {
  // An empty id marks a new rule. It changes the title and button texts, permits the automatic
  // name, and makes `apply` create an id.
  const isNew = start.id === '';
  // Used as the first day when the user turns the period on.
  const today = useToday();
  // Copies the prop on the first render only. A different `rule` given to a mounted sheet does not
  // replace the copy, so the sheet must be mounted anew for another rule. A new rule that arrives
  // with a name keeps it.
  const [rule, setRule] = useState(() =>
    isNew && !start.name ? { ...start, name: ownName(start) } : start,
  );
  /** True: the name of a new rule is updated automatically with its summary. False once the user has typed a name. */
  const [namesItself, setNamesItself] = useState(isNew && rule.name === ownName(rule));
  // Turns true at the first refused submit and stays true while the sheet is mounted.
  const [wasRefused, setRefused] = useState(false);
  // Checked on each render, so `apply` has the result for the current copy at hand.
  const found = checkRule(rule);
  // No messages appear while the user first fills in the form. After a refused submit they follow
  // each edit, so a message goes away as soon as its field is right.
  const faults = wasRefused ? found : {};

  // Path for edits that can alter the summary. The badge goes around it, because `summaryOf`
  // ignores the badge and the name cannot change with it.
  function change(changes: Partial<ShippingRule>) {
    const changed = { ...rule, ...changes };
    // The name is taken from `changed`, since `rule` still holds the values from before this edit.
    setRule(namesItself ? { ...changed, name: ownName(changed) } : changed);
  }

  function apply() {
    // Tests `found`, not `faults`: before the first refusal `faults` is empty, so testing it would
    // let a faulty rule through.
    if (Object.keys(found).length > 0) {
      setRefused(true);
      return;
    }
    const name = rule.name.trim();
    // An existing id is kept even if the name changed, so the parent can still tell which rule was
    // edited. Only a new rule gets an id made from its trimmed name.
    const id = rule.id || newLocalSlug(name, 'regra');
    // Cleaning comes last, on the rule that already has its id and trimmed texts.
    onApply(cleanRule({ ...rule, id, name, badge: rule.badge.trim() }));
    onOpenChange(false);
  }

  // The unit of `value` depends on `effect`: 50 is half the price for "percent" but 50 cents for
  // "fixed". Choosing another effect therefore also sets its usual value, such as 1000 cents or R$
  // 10,00 for "fixed". Choosing the current effect again changes nothing, so a typed value is not
  // lost.
  const { effect, value, minOrderCents, startsOn, endsOn } = rule;
  // One date is enough to count as a period. Empty text from the date fields is stored as null, so
  // clearing both dates also turns the switch off and hides the fields. Turning it on starts today
  // with no end.
  const hasPeriod = startsOn !== null || endsOn !== null;
  return (
    <FormSheet
      size="lg"
      open={open}
      onOpenChange={onOpenChange}
      modalLocked
      title={isNew ? 'Nova regra de frete' : 'Editar regra de frete'}
      description="Vale a primeira regra da lista que servir para o pedido."
      onSubmit={apply}
      submitLabel={isNew ? 'Adicionar regra' : 'Aplicar'}
      cancelLabel="Cancelar"
      otherAction={
        onRemove && (
          <Button
            variant="danger-ghost"
            size="lg"
            leftIcon={<Trash />}
            onClick={() => {
              // Removal goes straight to the parent, without the checks in `apply`, so a rule with
              // faults can be removed too.
              onRemove();
              onOpenChange(false);
            }}
          >
            Remover regra
          </Button>
        )
      }
    >
      <SwitchRow
        title="Regra ativa"
        description="Pausada, a regra fica guardada e não muda o frete."
        checked={rule.active}
        onCheckedChange={(active) => change({ active })}
      />
      <InputField
        label="Nome da regra"
        required
        error={faults['name']}
        hint={namesItself && 'Preenchido sozinho com o resumo da regra. Pode trocar.'}
        maxLength={longestName}
        placeholder="Ex.: Frete grátis em Goiânia acima de R$ 199"
        value={rule.name}
        onChange={({ target }) => {
          // From the first keystroke the name belongs to the user, even if the field is then
          // emptied.
          setNamesItself(false);
          // Sets the rule directly instead of through `change`. In this event `change` still sees
          // `namesItself` as true, so it would replace the first typed text with the summary.
          setRule({ ...rule, name: target.value });
        }}
      />
      <RuleScope rule={rule} onChange={change} faults={faults} />
      <div className="grid gap-1.5">
        <h3 className="font-medium text-label">Vale para</h3>
        <SegmentedControl
          aria-label="Vale para"
          value={rule.appliesTo}
          onChange={(appliesTo) => change({ appliesTo })}
          options={targets}
        />
      </div>
      <TitledOptions
        title="O que acontece com o frete"
        value={effect}
        onChange={(chosen) =>
          chosen !== effect && change({ effect: chosen, value: usualValues[chosen] })
        }
        options={effects}
      />
      {effect === 'percent' && (
        <DecimalField
          label="Desconto"
          error={faults['value']}
          decimals={0}
          value={value}
          onChange={(percent) => change({ value: percent })}
        />
      )}
      {(effect === 'fixed' || effect === 'fixed_price') && (
        <MoneyField
          label={effect === 'fixed' ? 'Desconto de' : 'O frete sai por'}
          hint={
            effect === 'fixed'
              ? 'O frete nunca fica negativo.'
              : 'Se o frete calculado for menor, vale o calculado.'
          }
          error={faults['value']}
          value={value}
          onChange={(cents) => change({ value: cents })}
        />
      )}
      <SwitchRow
        title="Pedido mínimo"
        description="Conta o valor dos produtos, antes do cupom e do frete."
        checked={minOrderCents !== null}
        onCheckedChange={(isOn) => change({ minOrderCents: isOn ? 199_00 : null })}
      />
      {minOrderCents !== null && (
        <MoneyField
          label="Vale para pedidos a partir de"
          value={minOrderCents}
          onChange={(cents) => change({ minOrderCents: cents })}
        />
      )}
      <SwitchRow
        title="Só em um período"
        description="Datas no fuso da loja, incluindo o primeiro e o último dia."
        checked={hasPeriod}
        onCheckedChange={(isOn) => change({ startsOn: isOn ? today : null, endsOn: null })}
      />
      {hasPeriod && (
        <DayRangeFields
          from={startsOn ?? ''}
          to={endsOn ?? ''}
          maxFrom={endsOn ?? undefined}
          error={faults['endsOn']}
          onChange={({ from, to }) =>
            change({
              ...(from !== undefined && { startsOn: from || null }),
              ...(to !== undefined && { endsOn: to || null }),
            })
          }
        />
      )}
      <InputField
        label="Selo no catálogo"
        hint="Vazio, o Torvi escreve o selo com o resumo da regra."
        maxLength={longestName}
        placeholder={summaryOf(rule)}
        value={rule.badge}
        onChange={({ target }) => setRule({ ...rule, badge: target.value })}
      />
      <div className="flex flex-wrap items-center gap-2 rounded-lg bg-surface-2 px-3.5 py-3 text-caption text-ink-3">
        Prévia no catálogo
        <Badge tone="solid" className="whitespace-normal">
          {shippingRuleBadge(rule)}
        </Badge>
      </div>
      {Object.keys(faults).length > 0 && (
        <Notice tone="danger" role="alert">
          Confira os campos marcados antes de {isNew ? 'adicionar' : 'aplicar'}.
        </Notice>
      )}
    </FormSheet>
  );
}
