/*
 * Chooses the one message that is shown for a package. The checks run from the most serious to the
 * most harmless and the first match wins, so their order matters: a box that is too large is
 * reported as such even if it is also too heavy.
 */
import {
  cubicWeightGrams,
  formatNumber,
  type PackageDimensions,
  postalShippingRules,
  sumOf,
} from '@torvi/contracts';
import { formatQtyInput } from '#core/quantity/quantities.ts';

/** Weight and size of a product's package. Null: not filled in. */
export type PackageMeasures = { [Measure in keyof PackageDimensions]: number | null };

interface PackageAdvice {
  tone: 'plain' | 'warning' | 'danger';
  text: string;
}

/** Explains how the package affects the shipping price. The product can be saved even with a warning. */
export function packageAdvice(
  { weightGrams, lengthCm, widthCm, heightCm }: PackageMeasures,
  usual: PackageDimensions,
): PackageAdvice {
  const { maxSideCm, maxSumCm, maxWeightGrams, cubicExemptUpToGrams } = postalShippingRules;
  // Blank measures count as 0, so a blank weight never passes the limit.
  const weight = weightGrams ?? 0;
  const sides = [lengthCm ?? 0, widthCm ?? 0, heightCm ?? 0] as const;
  const isComplete = sides.every((side) => side > 0);
  const sum = sumOf(sides, Number);
  const cubicWeight = isComplete ? cubicWeightGrams(...sides) : 0;

  // Both limits are needed: 90 × 60 × 60 has no side above 100 cm, but its sum of 210 is above
  // 200.
  if (isComplete && (Math.max(...sides) > maxSideCm || sum > maxSumCm)) {
    return {
      tone: 'danger',
      text: `Passa do limite dos Correios (${maxSideCm} cm num lado e ${maxSumCm} cm somando os três). Use outra transportadora para esta peça.`,
    };
  }
  if (weight > maxWeightGrams) {
    return { tone: 'danger', text: 'Passa de 30 kg, o limite dos Correios.' };
  }
  // A box of 40 × 40 × 40 has a cubic weight of about 10.7 kg: at 2 kg it gets the warning, at 12
  // kg its real weight is higher and it doesn't.
  if (cubicWeight > cubicExemptUpToGrams && cubicWeight > weight) {
    return {
      tone: 'warning',
      text: `Caixa grande: o frete cobra pelo tamanho (peso cúbico de ${formatNumber(cubicWeight / 1_000)} kg).`,
    };
  }
  if (!isComplete && sum > 0) {
    return {
      tone: 'plain',
      text: 'Preencha as três medidas. Com alguma em branco, o frete usa a embalagem padrão.',
    };
  }
  if (isComplete && weight > 0) {
    return {
      tone: 'plain',
      text: 'O frete dos pedidos online usa este peso e estas medidas.',
    };
  }
  // Reached when all sides are blank, or when they are complete but the weight is missing.
  const usualSides = [usual.lengthCm, usual.widthCm, usual.heightCm].map(formatQtyInput);
  return {
    tone: 'plain',
    text: `Em branco, o frete usa a embalagem padrão da loja: ${usual.weightGrams} g, ${usualSides.join(' × ')} cm.`,
  };
}
