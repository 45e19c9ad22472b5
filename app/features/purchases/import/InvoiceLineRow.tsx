/*
 * Renders one line of an imported invoice with its amounts, the product it is linked to, and the
 * buttons to change that link. It holds no state: clicks go to the parent through callbacks, and
 * the row is drawn again from the new `link` and `item`. `line` supplies the wording of the
 * invoice, while `item` supplies the quantities and amounts after the link was applied. The link
 * decides the colour, the text, the badge and which buttons appear.
 */
import {
  formatMoney,
  formatQuantity,
  joined,
  type NfeImportLine,
  type PurchaseItem,
  piecesLabel,
} from '@torvi/contracts';
import { Badge, type BadgeProps, Button, cx, Thumbnail } from '@torvi/ui';
import type { ReactNode } from 'react';
import { ProductName } from '#core/stock/ProductName.tsx';
import Barcode from '~icons/ph/barcode-bold';
import Check from '~icons/ph/check-bold';
import Tag from '~icons/ph/tag-bold';
import Warning from '~icons/ph/warning-bold';
import { onePieceAnswer, packQuestion } from '../shared/lineIssue.ts';
import { hasOtherUnit, type LineLink, lineState, needsVariant } from './lineLinks.ts';

interface InvoiceLineRowProps {
  line: NfeImportLine;
  /** Line as it will be saved in the purchase. */
  item: PurchaseItem;
  link: LineLink;
  /**
   * The argument tells where choosing starts: at the variant if the product is right but its
   * variant is still open, otherwise at the product.
   */
  onChoose: (from: 'product' | 'variant') => void;
  /**
   * Called with true when the user confirms that the supplier's unit, such as a set, is a single piece. Called with
   * false when the user undoes this.
   */
  onOnePiece: (isOnePiece: boolean) => void;
  onLater: () => void;
}

/**
 * The keys are the possible results of `lineState`, which picks the background of the link box.
 */
const boxClasses = {
  later: 'bg-surface-2',
  linked: 'bg-success-soft/50',
  pending: 'bg-warning-soft/50',
};

export function InvoiceLineRow({
  line,
  item,
  link,
  onChoose,
  onOnePiece,
  onLater,
}: InvoiceLineRowProps) {
  const { nfeItemNumber, description, note, supplierCode, barcode, unitOriginal } = line;
  // The item number is part of the name because the buttons repeat it in their `aria-label`. Two
  // lines with the same description can still be told apart by a screen reader.
  const name = `${nfeItemNumber}. ${description}`;
  const lacksVariant = needsVariant(link);
  const chooseLabel = link.goods ? 'Trocar' : 'Vincular';
  // While the item is still in the unit of the invoice line, the supplier's own spelling is shown.
  // Once the link has changed the unit, that spelling would no longer fit the quantity, so the
  // item's unit is used.
  const unit = (item.unit === line.unit ? unitOriginal : item.unit).toUpperCase();
  // Falsy for a postponed line or one without a product, which hides `PackAnswer`. That question
  // also stays visible while `isOnePiece` is set, even if the units now agree, so that the user
  // can undo the answer. It is given the item with the invoice's unit put back, because the
  // statement is about that unit.
  const soldIn = !link.later && link.goods?.productUnit;
  // A price per `un` reads "cada". Any other unit is named, so a price per `cx` ends in "por CX"
  // or in the supplier's spelling of it.
  const facts = [
    `${formatQuantity(item.quantity)} ${unit}`,
    `${formatMoney(item.unitCostCents)} ${item.unit === 'un' ? 'cada' : `por ${unit}`}${line.includesTaxes ? ', com impostos' : ''}`,
    supplierCode && `cód. ${supplierCode}`,
    barcode && `EAN ${barcode}`,
  ];

  return (
    <li className="grid grid-cols-1 gap-2.5 border-line border-t px-4 py-3.5 sm:px-5">
      <div className="flex items-baseline gap-3">
        <div className="min-w-0 grow">
          <p className="font-medium wrap-anywhere">{name}</p>
          <p className="text-caption text-ink-3 wrap-anywhere">{joined(' · ', facts)}</p>
          {note && <p className="text-caption text-ink-2 wrap-anywhere">Observação: {note}</p>}
        </div>
        <p className="shrink-0 font-figures font-semibold tabular-nums">
          {formatMoney(item.totalCents)}
        </p>
      </div>
      <div
        className={cx(
          'flex flex-wrap items-center gap-x-3 gap-y-2 rounded-lg p-2.5',
          boxClasses[lineState(link, item)],
        )}
      >
        <div className="flex min-w-0 grow basis-72 items-center gap-2.5">
          {link.goods && (
            <Thumbnail
              name={link.goods.productName}
              src={link.goods.thumbUrl}
              size={40}
              rounded="lg"
            />
          )}
          <div className="grid min-w-0 gap-1 text-label">
            <p className="wrap-anywhere">
              <LinkText link={link} />
            </p>
            <p className="flex flex-wrap gap-1.5">
              <MatchBadge line={line} link={link} />
            </p>
            {soldIn && (hasOtherUnit(link, item) || link.isOnePiece) && (
              <PackAnswer
                name={name}
                answer={onePieceAnswer({ ...item, unit: line.unit }, soldIn, unitOriginal)}
                boughtIn={unitOriginal}
                soldIn={soldIn}
                isOnePiece={link.isOnePiece}
                onChange={onOnePiece}
              />
            )}
          </div>
        </div>
        <div className="flex flex-wrap gap-2">
          {lacksVariant && (
            <Button
              size="sm"
              variant="soft"
              aria-label={`Escolher variação, ${name}`}
              onClick={() => onChoose('variant')}
            >
              Escolher variação
            </Button>
          )}
          <Button
            size="sm"
            variant={link.goods && !lacksVariant ? 'ghost' : 'outline'}
            aria-label={`${chooseLabel}, ${name}`}
            onClick={() => onChoose('product')}
          >
            {chooseLabel}
          </Button>
          {!link.later && (
            <Button
              size="sm"
              variant="ghost"
              aria-label={`Cadastrar depois, ${name}`}
              onClick={onLater}
            >
              Cadastrar depois
            </Button>
          )}
        </div>
      </div>
    </li>
  );
}

interface PackAnswerProps {
  /** Number and description of the invoice line. */
  name: string;
  /** Statement for the user to confirm: "1 JG é 1 un." Null: the supplier's unit can't be a single piece. */
  answer: string | null;
  /**
   * Unit as written in the invoice, while `soldIn` is the product's unit.
   */
  boughtIn: string;
  soldIn: string;
  isOnePiece: boolean | undefined;
  onChange: (isOnePiece: boolean) => void;
}

/** Asks how many pieces the supplier's unit contains. Usually it is one, so there is a button that confirms this. */
function PackAnswer({ name, answer, boughtIn, soldIn, isOnePiece, onChange }: PackAnswerProps) {
  // The statement changes places. Before confirmation it is the button's label, under a question
  // in the paragraph. Afterwards it is the paragraph, and the button offers to undo it. With a
  // null `answer` there is no button, and the text sends the user to the purchase to enter the
  // number of pieces.
  const label = isOnePiece ? 'Desfazer' : answer;
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
      <p className={isOnePiece ? 'text-ink-2' : 'text-warning'}>
        {isOnePiece
          ? answer
          : answer
            ? `Vem ${piecesLabel(1, soldIn)} em cada ${boughtIn.toUpperCase()}? Se vier mais, informe quanto na compra.`
            : `${packQuestion(boughtIn, soldIn)} Informe na compra.`}
      </p>
      {answer && (
        <Button
          size="sm"
          variant={isOnePiece ? 'ghost' : 'outline'}
          aria-label={`${label}, ${name}`}
          onClick={() => onChange(!isOnePiece)}
        >
          {label}
        </Button>
      )}
    </div>
  );
}

/**
 * `later` is tested before `goods`, because a postponed line has no goods either and would
 * otherwise be reported as not found.
 */
function LinkText({ link }: { link: LineLink }) {
  const { goods, later } = link;
  if (later) return 'Fica sem vínculo. Cadastre o produto e vincule a linha antes de receber.';
  if (!goods) return 'Não achamos este item no cadastro.';
  // A product whose variant is still open shows a request to choose one in place of the variant
  // name, in the warning colour.
  const isOpen = needsVariant(link);
  return (
    <ProductName
      name={<span className="font-medium">{goods.productName}</span>}
      variant={isOpen ? 'escolha a variação' : goods.variantName}
      className={isOpen ? 'text-warning' : undefined}
    />
  );
}

/** Shows how the line was linked to its product: by barcode, supplier code, similar name or the user. */
function MatchBadge({ line: { match }, link }: Pick<InvoiceLineRowProps, 'line' | 'link'>) {
  const badge = (tone: BadgeProps['tone'], text: string, icon?: ReactNode) => (
    <Badge tone={tone}>
      {icon}
      {text}
    </Badge>
  );
  // The order of these checks matters. A postponed line also has null goods and `changed` set, so
  // it must be caught first. A choice by the user comes before `match`, which describes only what
  // the import found and may concern another product.
  if (link.later) return badge('neutral', 'Cadastrar depois');
  if (!link.goods) return badge('warning', 'Sem vínculo', <Warning />);
  if (link.changed) return badge('primary', 'Escolhido por você', <Check />);
  if (match?.by === 'barcode') return badge('success', 'Código de barras', <Barcode />);
  if (match?.by === 'supplier_code') return badge('success', 'Código do fornecedor', <Tag />);
  // `confidence` is a fraction, and a missing one counts as 0. Rounding comes before the
  // comparison, so 0.796 becomes 80 and gets the `info` tone, which keeps the colour consistent
  // with the percentage shown.
  const percent = Math.round((match?.confidence ?? 0) * 100);
  return badge(percent >= 80 ? 'info' : 'warning', `Nome parecido ${percent}%`);
}
