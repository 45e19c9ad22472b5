import {
  type FieldMessages,
  maxCombinations,
  maxOptions,
  maxPhotos,
  promotionCents,
} from '@torvi/contracts';
import type { ProductFormImage, ProductFormOption, ProductFormValues } from './productForm.ts';
import { countCombinations } from './variantGrid.ts';

export const tooManyPhotos = `O limite é de ${maxPhotos} fotos por produto.`;

const maxCodeLength = 60;
const codeTooLong = 'Máximo de 60 caracteres';

/** What stands in the way of saving, by field path. Empty when the form can be saved. */
export function checkProductForm(values: ProductFormValues): FieldMessages {
  const { priceCents, promoPriceCents, weightGrams, options, variants } = values;
  const faults: Record<string, string> = {};

  /** Of several faults in a field, the first one counts. */
  function refuse(path: string, isFault: boolean, message: string) {
    if (isFault) faults[path] ??= message;
  }

  const name = values.name.trim();
  refuse('name', name === '', 'Informe o nome do produto');
  refuse('name', name.length > 120, 'Máximo de 120 caracteres');
  refuse('priceCents', priceCents < 1, 'Informe o preço de venda');
  refuse('priceCents', priceCents > 1_000_000_000, 'Valor muito alto');
  refuse(
    'promoPriceCents',
    Boolean(promoPriceCents) && promotionCents(values) === null,
    'O preço promocional deve ser menor que o preço de venda',
  );
  refuse('description', values.description.length > 5_000, 'Máximo de 5.000 caracteres');
  refuse('code', values.code.trim().length > maxCodeLength, codeTooLong);
  refuse('barcode', values.barcode.trim().length > maxCodeLength, codeTooLong);
  refuse('tags', values.tags.length > 20, 'Máximo de 20 tags');
  refuse('weightGrams', !Number.isInteger(weightGrams ?? 0), 'Use gramas inteiras');
  refuse('weightGrams', (weightGrams ?? 0) > 1_000_000, 'Peso muito alto');
  for (const side of ['lengthCm', 'widthCm', 'heightCm'] as const) {
    refuse(side, (values[side] ?? 0) > 1_000, 'Máximo de 1.000 cm');
  }

  refuse('options', options.length > maxOptions, `Use no máximo ${maxOptions} variações`);
  options.forEach((option, at) => {
    const optionName = option.name.trim();
    const path = `options.${at}`;
    refuse(`${path}.name`, optionName === '', 'Dê um nome à variação (ex.: Tamanho)');
    refuse(`${path}.name`, optionName.length > 30, 'Máximo de 30 caracteres');
    refuse(`${path}.name`, isNameTaken(options, at), 'Já existe uma variação com esse nome');
    refuse(`${path}.values`, option.values.length === 0, 'Adicione pelo menos um valor');
  });

  const combinations = Math.max(variants.length, countCombinations(options));
  const tooMany = `A grade pode ter no máximo ${maxCombinations} combinações`;
  refuse('variants', combinations > maxCombinations, tooMany);
  variants.forEach(({ sku, barcode }, at) => {
    refuse(`variants.${at}.sku`, sku.trim().length > maxCodeLength, codeTooLong);
    refuse(`variants.${at}.barcode`, barcode.trim().length > maxCodeLength, codeTooLong);
  });

  const isAny = (status: ProductFormImage['status']) =>
    values.images.some((image) => image.status === status);
  refuse('images', isAny('uploading'), 'Aguarde o envio das fotos terminar');
  // Only photos that arrived are saved: the others would be gone without a word.
  refuse('images', isAny('error'), 'Envie de novo ou remova a foto que falhou');
  refuse('images', values.images.length > maxPhotos, tooManyPhotos);

  return faults;
}

/** Only the later one of two namesakes is at fault. */
function isNameTaken(options: readonly ProductFormOption[], at: number): boolean {
  const comparable = (option: ProductFormOption | undefined) => option?.name.trim().toLowerCase();
  return options.slice(0, at).some((option) => comparable(option) === comparable(options[at]));
}
