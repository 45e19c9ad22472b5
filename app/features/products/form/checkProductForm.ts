/*
 * Checks the product form before it is saved and collects one message per field path. The checks
 * don't stop at the first fault, so the user sees the problems of all fields at once. Within one
 * field the first message wins, which makes the order of the checks part of the behaviour. Faults
 * in list entries carry the index in their path, such as `options.1.name`.
 */
import {
  type FieldMessages,
  formatInteger,
  maxCents,
  maxCodeLength,
  maxCombinations,
  maxNameLength,
  maxOptionNameLength,
  maxOptions,
  maxPhotos,
  maxProductTextLength,
  promotionPriceCents,
  tagLimits,
} from '@torvi/contracts';
import type { ProductFormImage, ProductFormOption, ProductFormValues } from './productForm.ts';
import { countCombinations } from './variantGrid.ts';

export const tooManyPhotos = `O limite é de ${maxPhotos} fotos por produto.`;

/** Returns the errors that prevent saving, by field path. Empty: the form can be saved. */
export function checkProductForm(values: ProductFormValues): FieldMessages {
  const { priceCents, promoPriceCents, weightGrams, options, variants } = values;
  const faults: Record<string, string> = {};

  /** Adds an error, unless the field already has one. */
  function refuse(path: string, isFault: boolean, message: string) {
    if (isFault) faults[path] ??= message;
  }
  // Surrounding spaces don't count, and a text of exactly `most` characters is accepted.
  const refuseLong = (path: string, text: string, most: number) =>
    refuse(path, text.trim().length > most, `Máximo de ${formatInteger(most)} caracteres`);

  refuse('name', values.name.trim() === '', 'Informe o nome do produto');
  refuseLong('name', values.name, maxNameLength);
  refuse('priceCents', priceCents < 1, 'Informe o preço de venda');
  refuse('priceCents', priceCents > maxCents, 'Valor muito alto');
  // Null and 0 both mean that there is no promotion, so they pass. A promotional price equal to
  // the sale price is refused.
  refuse(
    'promoPriceCents',
    Boolean(promoPriceCents) && promotionPriceCents(values) === null,
    'O preço promocional deve ser menor que o preço de venda',
  );
  refuseLong('description', values.description, maxProductTextLength);
  refuseLong('code', values.code, maxCodeLength);
  refuseLong('barcode', values.barcode, maxCodeLength);
  refuse('tags', values.tags.length > tagLimits.max, `Máximo de ${tagLimits.max} tags`);
  refuse('weightGrams', !Number.isInteger(weightGrams ?? 0), 'Use gramas inteiras');
  refuse('weightGrams', (weightGrams ?? 0) > 1_000_000, 'Peso muito alto');
  for (const side of ['lengthCm', 'widthCm', 'heightCm'] as const) {
    refuse(side, (values[side] ?? 0) > 1_000, 'Máximo de 1.000 cm');
  }

  refuse('options', options.length > maxOptions, `Use no máximo ${maxOptions} variações`);
  options.forEach((option, at) => {
    const path = `options.${at}`;
    refuse(`${path}.name`, option.name.trim() === '', 'Dê um nome à variação (ex.: Tamanho)');
    refuseLong(`${path}.name`, option.name, maxOptionNameLength);
    // Compares with earlier options only, so of "Cor" and " cor" just the second gets the message.
    // For two options without a name, the check for blank names has already filled the path, and
    // its message stays.
    refuse(`${path}.name`, isNameTaken(options, at), 'Já existe uma variação com esse nome');
    refuse(`${path}.values`, option.values.length === 0, 'Adicione pelo menos um valor');
  });

  // Takes the larger number, because rows and options can disagree. For example, 20 sizes and 20
  // colours ask for 400 combinations and are refused even if no rows exist yet.
  const combinations = Math.max(variants.length, countCombinations(options));
  const tooMany = `A grade pode ter no máximo ${maxCombinations} combinações`;
  refuse('variants', combinations > maxCombinations, tooMany);
  variants.forEach(({ sku, barcode }, at) => {
    refuseLong(`variants.${at}.sku`, sku, maxCodeLength);
    refuseLong(`variants.${at}.barcode`, barcode, maxCodeLength);
  });

  const isAny = (status: ProductFormImage['status']) =>
    values.images.some((image) => image.status === status);
  // Comes before the check for failed photos: while any upload is running, the user is asked to
  // wait first.
  refuse('images', isAny('uploading'), 'Aguarde o envio das fotos terminar');
  // Only uploaded photos are saved, so a failed one would be lost without notice.
  refuse('images', isAny('error'), 'Envie de novo ou remova a foto que falhou');
  refuse('images', values.images.length > maxPhotos, tooManyPhotos);

  return faults;
}

/** Tells whether an earlier option has the same name. The first option with a name never counts as a duplicate. */
function isNameTaken(options: readonly ProductFormOption[], at: number): boolean {
  const comparable = (option: ProductFormOption | undefined) => option?.name.trim().toLowerCase();
  return options.slice(0, at).some((option) => comparable(option) === comparable(options[at]));
}
