/*
 * Prints the items of a receipt in one of two layouts: two-line entries for a roll, or a table
 * with four columns. Both take quantity, price and line total from the same functions and share
 * the helpers below for the struck name, the note on returns and the reduced price. A change to
 * what an item shows therefore usually has to be made in both layouts.
 */
import {
  formatMoney,
  formatQuantity,
  goodsName,
  keptLineCents,
  type OrderItem,
  remainingQty,
} from '@torvi/contracts';
import type { ReactNode } from 'react';
import { returnedText } from '../orderFacts.ts';

interface ItemsProps {
  items: readonly OrderItem[];
}

/** Lists the items on narrow paper, where the name of each product has a line of its own. */
export function ItemsOnRoll({ items }: ItemsProps) {
  // The quantity is what the customer keeps. If nothing remains, `||` falls back to the ordered
  // quantity: 3 pieces that were all returned print as "3 x", not "0 x", under a struck name. The
  // line total comes from `keptLineCents`, not from multiplying the two printed figures.
  return (
    <ul>
      {items.map((item) => (
        <li key={item.id}>
          <p className="strong">
            <ItemName item={item}>{goodsName(item)}</ItemName>
          </p>
          <p className="row">
            <span>
              {formatQuantity(remainingQty(item) || item.quantity, item.unit)} x{' '}
              {formatMoney(item.unitPriceCents)}
              {isReduced(item) && <s className="small"> {formatMoney(item.listPriceCents)}</s>}
            </span>
            <span>{formatMoney(keptLineCents(item))}</span>
          </p>
          <Returned item={item} />
        </li>
      ))}
    </ul>
  );
}

/**
 * Follows the same quantity rule as the roll, but sets the variant apart in a muted style and puts
 * the old price above the current one.
 */
export function ItemsTable({ items }: ItemsProps) {
  return (
    <table>
      <thead>
        <tr>
          <th>Descrição</th>
          <th>Qtd.</th>
          <th>Unitário</th>
          <th>Total</th>
        </tr>
      </thead>
      <tbody>
        {items.map((item) => (
          <tr key={item.id}>
            <td>
              <ItemName item={item}>
                {item.name}
                {item.variantName && <span className="muted"> · {item.variantName}</span>}
              </ItemName>
              <Returned item={item} />
            </td>
            <td>{formatQuantity(remainingQty(item) || item.quantity, item.unit)}</td>
            <td>
              {isReduced(item) && (
                <p className="small">
                  <s>{formatMoney(item.listPriceCents)}</s>
                </p>
              )}
              {formatMoney(item.unitPriceCents)}
            </td>
            <td>{formatMoney(keptLineCents(item))}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/** Shows the name of an item, struck through if all pieces were returned. */
function ItemName({ item, children }: { item: OrderItem; children: ReactNode }) {
  return remainingQty(item) > 0 ? children : <s>{children}</s>;
}

function Returned({ item }: { item: OrderItem }) {
  // Without a return, no empty paragraph is left under the item.
  if (item.returnedQty <= 0) return null;
  return <p className="small">{returnedText(item)}</p>;
}

/**
 * Strictly greater: a list price of 50_00 is struck through beside a unit price of 40_00, but not
 * beside one of 50_00 or 60_00.
 */
const isReduced = (item: OrderItem) => item.listPriceCents > item.unitPriceCents;
