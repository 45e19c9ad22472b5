import { type GoodsText, groupedBy, isSameWord, readGoods, stemOf } from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';
import { articleOf, type Likeness, likenessOf } from './likeness.ts';

/**
 * Finds the one product whose name is nearest to a text. What the supplier has sent before he calls the same again,
 * so that another name is another thing: `learnt` has those names by product.
 */
export function nameFinder(
  products: readonly StoredProduct[],
  learnt: ReadonlyMap<string, ReadonlySet<string>>,
): (text: GoodsText) => Likeness | null {
  const names = products.flatMap((product) => {
    const descriptions = learnt.get(product.id);
    if (descriptions) return [...descriptions].map((each) => articleOf(product, each));
    const name = readGoods(product.name);
    return { name, compareTo: (text: GoodsText) => likenessOf(product, name, text) };
  });
  // A shop has far fewer words than names, so each word finds its names at once.
  const uses = names.flatMap((named) => named.name.words.map((word) => ({ word, named })));
  const byWord = groupedBy(uses, ({ word }) => word);
  const byStem = groupedBy([...byWord.keys()], stemOf);

  return (text) => {
    const known = text.words.flatMap((word) =>
      (byStem.get(stemOf(word)) ?? []).filter((other) => isSameWord(word, other)),
    );
    const shared = new Map<(typeof names)[number], number>();
    for (const word of new Set(known)) {
      for (const { named } of byWord.get(word) ?? []) {
        shared.set(named, (shared.get(named) ?? 0) + 1);
      }
    }
    const near = [...shared]
      .filter(([{ name }, count]) => 2 * count >= name.words.length)
      .flatMap(([{ compareTo }]) => compareTo(text) ?? [])
      // "Caneta" may be any pen, but no felt pen.
      .filter(({ shared, confidence }) => shared > 1 || confidence > 0.7)
      .sort((a, b) => b.shared - a.shared || b.confidence - a.confidence);
    const [best] = near;
    const next = near.find(({ product }) => product !== best?.product);
    // Two that are equally near are a guess.
    const isClear = best?.shared !== next?.shared || best?.confidence !== next?.confidence;
    return best && isClear ? best : null;
  };
}
