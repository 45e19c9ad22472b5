import {
  firstThreeLetters,
  type GoodsText,
  groupedBy,
  isSameWord,
  readGoods,
} from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';
import { closestTexts, comparableText, type Likeness, likenessOf } from './likeness.ts';

/**
 * Returns a function that finds the product whose name is most similar to a text. Null: no product, or several that are
 * equally similar. `learnt`: names that the supplier has used for each product. If a product has such names, only they
 * are compared, because suppliers seldom change them.
 */
export function nameFinder(
  products: readonly StoredProduct[],
  learnt: ReadonlyMap<string, ReadonlySet<string>>,
): (text: GoodsText) => Likeness | null {
  const names = products.flatMap((product) => {
    const descriptions = learnt.get(product.id);
    if (descriptions) return [...descriptions].map((each) => comparableText(product, each));
    const name = readGoods(product.name);
    return { product, name, compareTo: (text: GoodsText) => likenessOf(product, name, text) };
  });
  // Index from each word to the names that contain it, so that a text isn't compared with every name.
  const uses = names.flatMap((named) => named.name.words.map((word) => ({ word, named })));
  const byWord = groupedBy(uses, ({ word }) => word);
  const byStem = groupedBy([...byWord.keys()], firstThreeLetters);

  return (text) => {
    const known = text.words.flatMap((word) =>
      (byStem.get(firstThreeLetters(word)) ?? []).filter((other) => isSameWord(word, other)),
    );
    const shared = new Map<(typeof names)[number], number>();
    for (const word of new Set(known)) {
      for (const { named } of byWord.get(word) ?? []) {
        shared.set(named, (shared.get(named) ?? 0) + 1);
      }
    }
    const candidates = [...shared].flatMap(([named, count]) =>
      2 * count >= named.name.words.length ? named : [],
    );
    const near = closestTexts(candidates, text)
      .flatMap(({ compareTo }) => compareTo(text) ?? [])
      // A single common word is enough only if the texts hardly differ: "Caneta azul" is a "Caneta", but "Caneta
      // hidrográfica" isn't.
      .filter(({ shared, confidence }) => shared > 1 || confidence > 0.7)
      .sort((a, b) => b.shared - a.shared || b.confidence - a.confidence);
    const [best] = near;
    const next = near.find(({ product }) => product !== best?.product);
    // If two products are equally similar, neither is chosen.
    const isClear = best?.shared !== next?.shared || best?.confidence !== next?.confidence;
    return best && isClear ? best : null;
  };
}
