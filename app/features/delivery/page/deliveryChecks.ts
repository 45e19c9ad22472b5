import {
  type DeliverySettings,
  type FieldMessages,
  formatKg,
  formatKm,
  deliveryLimits as limits,
} from '@torvi/contracts';
import { checkRule } from '../rules/checkRule.ts';

interface Range {
  min: number;
  max: number;
}
const isWithin = (value: number, { min, max }: Range) => min <= value && value <= max;

/** Returns error messages by field path. The settings can be saved if there are none. */
export function checkDelivery(settings: DeliverySettings): FieldMessages {
  return {
    ...faultsOfOwnDelivery(settings),
    ...faultsOfShipping(settings),
    ...faultsOfRules(settings),
  };
}

function faultsOfOwnDelivery({ localDelivery }: DeliverySettings): FieldMessages {
  const { enabled, feeMode, zones, distance } = localDelivery;
  if (!enabled) return {};
  const byDistance = feeMode === 'distance';
  return found({
    'localDelivery.zones':
      feeMode === 'zones' &&
      zones.length === 0 &&
      'Adicione pelo menos um bairro ou região com a taxa.',
    'localDelivery.distance.maxKm':
      (distance.maxKm < limits.maxKm.min &&
        `O raio precisa ter pelo menos ${formatKm(limits.maxKm.min)}.`) ||
      (distance.maxKm > limits.maxKm.max && `O raio máximo é ${formatKm(limits.maxKm.max)}.`),
    'localDelivery.distance.includedKm':
      byDistance &&
      distance.includedKm > limits.includedKm.max &&
      `A taxa base cobre no máximo ${formatKm(limits.includedKm.max)}.`,
    'localDelivery.distance.roadFactor':
      byDistance &&
      !isWithin(distance.roadFactor, limits.roadFactor) &&
      `Use um fator entre ${limits.roadFactor.min} e ${limits.roadFactor.max}.`,
  });
}

function faultsOfShipping({ shipping }: DeliverySettings): FieldMessages {
  const { enabled, feeMode, label, calculated } = shipping;
  if (!enabled) return {};
  if (feeMode !== 'calculated') {
    return found({ 'shipping.label': !label.trim() && 'Dê um nome para a opção de envio.' });
  }
  const { services, adjustPercent, extraDays, defaultPackage } = calculated;
  const { weightGrams, ...sides } = defaultPackage;
  return found({
    'shipping.calculated.services': services.length === 0 && 'Escolha PAC, SEDEX ou os dois.',
    'shipping.calculated.adjustPercent':
      !isWithin(adjustPercent, limits.adjustPercent) &&
      `Use um ajuste entre ${limits.adjustPercent.min}% e ${limits.adjustPercent.max}%.`,
    'shipping.calculated.extraDays':
      !isWithin(extraDays, limits.extraDays) &&
      `Use de ${limits.extraDays.min} a ${limits.extraDays.max} dias.`,
    'shipping.calculated.defaultPackage.weightGrams':
      !isWithin(weightGrams, limits.weightGrams) &&
      `Peso entre ${limits.weightGrams.min} g e ${formatKg(limits.weightGrams.max)}.`,
    'shipping.calculated.defaultPackage.size':
      !Object.values(sides).every((side) => isWithin(side, limits.sideCm)) &&
      `Cada lado entre ${limits.sideCm.min} e ${limits.sideCm.max} cm.`,
  });
}

/** Returns the first error of each rule. */
const faultsOfRules = ({ rules }: DeliverySettings): FieldMessages =>
  found(
    Object.fromEntries(
      rules.map((rule, index) => [`rules.${index}`, Object.values(checkRule(rule))[0] ?? false]),
    ),
  );

const found = (messages: Record<string, string | false>): FieldMessages =>
  Object.fromEntries(
    Object.entries(messages).filter((entry): entry is [string, string] => Boolean(entry[1])),
  );

/**
 * Returns the settings ready to be sent. Options that are switched off may hold invalid values, which the server would
 * refuse. They are replaced by the saved values.
 */
export function cleanDelivery(draft: DeliverySettings, saved: DeliverySettings): DeliverySettings {
  const { distance } = draft.localDelivery;
  const { calculated } = draft.shipping;
  const { defaultPackage } = calculated;
  const before = {
    distance: saved.localDelivery.distance,
    calculated: saved.shipping.calculated,
  };
  const usual = before.calculated.defaultPackage;
  const services = [calculated.services, before.calculated.services].find(({ length }) => length);
  return {
    ...draft,
    localDelivery: {
      ...draft.localDelivery,
      distance: {
        ...distance,
        maxKm: inRangeOr(distance.maxKm, limits.maxKm, before.distance.maxKm),
        includedKm: inRangeOr(distance.includedKm, limits.includedKm, before.distance.includedKm),
        roadFactor: inRangeOr(distance.roadFactor, limits.roadFactor, before.distance.roadFactor),
      },
    },
    shipping: {
      ...draft.shipping,
      calculated: {
        ...calculated,
        services: services ?? ['pac', 'sedex'],
        adjustPercent: inRangeOr(
          calculated.adjustPercent,
          limits.adjustPercent,
          before.calculated.adjustPercent,
        ),
        extraDays: inRangeOr(calculated.extraDays, limits.extraDays, before.calculated.extraDays),
        defaultPackage: {
          weightGrams: inRangeOr(defaultPackage.weightGrams, limits.weightGrams, usual.weightGrams),
          lengthCm: inRangeOr(defaultPackage.lengthCm, limits.sideCm, usual.lengthCm),
          widthCm: inRangeOr(defaultPackage.widthCm, limits.sideCm, usual.widthCm),
          heightCm: inRangeOr(defaultPackage.heightCm, limits.sideCm, usual.heightCm),
        },
      },
    },
  };
}

const inRangeOr = (value: number, range: Range, otherwise: number) =>
  isWithin(value, range) ? value : otherwise;
