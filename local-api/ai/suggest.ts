import {
  capitalize,
  maxNameLength,
  normalizeSearch,
  type ProductSuggestion,
} from '@torvi/contracts';
import { type PreparedGoods, preparedGoods } from './preparedGoods.ts';

const unknownGoods =
  'Escolhido com cuidado para a nossa loja, com a qualidade que você já conhece.\n\nFicou com alguma dúvida sobre medidas, cores ou prazo? Fale com a gente: é um prazer ajudar.';

interface Clues {
  /** Texts that the user typed about the product, the most precise one first. */
  said: readonly (string | undefined)[];
  /**
   * File name of the photo. It helps when a person chose it ("legging-preta"), but not when a camera did ("IMG_2041").
   */
  fileName: string | undefined;
}

/** Returns a prepared suggestion. Undefined: there is no text, and the photo's file name matches no known product. */
export function suggest({ said, fileName = '' }: Clues): ProductSuggestion | undefined {
  const [text] = said.filter(Boolean);
  const photo = fileName.replace(/\.\w+$/, '').replace(/[^\p{L}\p{N}]+/gu, ' ');
  const goods = findGoods([...said, photo].join(' '));
  if (!text && !goods) return undefined;

  // The name ends at the first punctuation mark, as in "legging preta, tecido suplex, do P ao GG".
  const [name = ''] = rightlySpelled(text ?? photo).split(/[,.;:\n]/);
  return {
    name: capitalize(name.trim()).slice(0, maxNameLength),
    description: goods?.description ?? unknownGoods,
    ...(goods && { categoryName: goods.category, tags: [...goods.tags] }),
    ...(goods?.option && {
      variantOptions: [{ name: goods.option.name, values: [...goods.option.values] }],
    }),
  };
}

function findGoods(text: string): PreparedGoods | undefined {
  const typed = ` ${normalizeSearch(text).replace(/[^a-z0-9]+/g, ' ')} `;
  return preparedGoods.find(({ words }) =>
    words.some((word) => typed.includes(` ${normalizeSearch(word)} `)),
  );
}

const spellings = new Map(
  preparedGoods.flatMap(({ words }) => words).map((word) => [normalizeSearch(word), word]),
);

/** Adds missing accents: "tenis rosa" → "tênis rosa". */
function rightlySpelled(text: string): string {
  return text.replace(/\p{L}+/gu, (word) => spellings.get(word) ?? word);
}
