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
  /** What people said of the goods: the clearest words come first. */
  said: readonly (string | undefined)[];
  /** Cameras call their photos "IMG_2041", people "legging-preta". */
  fileName: string | undefined;
}

/** A prepared answer that fits the words, or undefined when there are none to go by. */
export function suggest({ said, fileName = '' }: Clues): ProductSuggestion | undefined {
  const [text] = said.filter(Boolean);
  const photo = fileName.replace(/\.\w+$/, '').replace(/[^\p{L}\p{N}]+/gu, ' ');
  const goods = findGoods([...said, photo].join(' '));
  if (!text && !goods) return undefined;

  // "legging preta, tecido suplex, do P ao GG" begins with the name.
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

/** "tenis rosa" → "tênis rosa". */
function rightlySpelled(text: string): string {
  return text.replace(/\p{L}+/gu, (word) => spellings.get(word) ?? word);
}
