/*
 * Renders the lines of a purchase draft grouped by product, and turns what users do with them into
 * new arrays of lines. The parent owns the lines and their landed costs, while the card itself
 * only remembers by key what is open or expanded. Rows call the shared actions, these pass a
 * complete array to onChange, and the parent's next render brings the result back. The sheet and
 * the link dialog look up their line in the current lines, so they close when it is gone.
 */
import { countLabel, goodsLabel, type LandedCost } from '@torvi/contracts';
import { Button, Card, CardHeader, EmptyState, lateSheet, useIsDesktop } from '@torvi/ui';
import { type ComponentProps, useDeferredValue, useMemo, useState } from 'react';
import { useSteadyCallbacks } from '#core/browser/useSteadyCallback.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import FileCode from '~icons/ph/file-code';
import Plus from '~icons/ph/plus-bold';
import { linkLine } from '../grade/catalogLink.ts';
import {
  type DraftLineGroup,
  goodsIn,
  groupLinesByProduct,
  type PurchaseDraftLine,
} from '../shared/purchaseDraft.ts';
import { changeLines } from './changeLines.ts';
import { LineHeads } from './LineHeads.tsx';
import { LineButton, LineRow } from './LineRow.tsx';
import type { LineActions } from './lineActions.ts';
import { ProductBlock } from './ProductBlock.tsx';

/**
 * The dynamic import lets the sheet's code load separately from the card. The function picks the
 * named export, which lateSheet gets as the component.
 */
const PurchaseLineSheet = lateSheet(
  async () => (await import('./PurchaseLineSheet.tsx')).PurchaseLineSheet,
);
const LinkToCatalogDialog = lateSheet(
  async () => (await import('../grade/LinkToCatalogDialog.tsx')).LinkToCatalogDialog,
);

interface PurchaseItemsCardProps {
  lines: readonly PurchaseDraftLine[];
  /** Costs of the lines including freight, other costs and discount, in the same order as the lines. */
  landed: readonly LandedCost[];
  editable: boolean;
  showReceived: boolean;
  /**
   * Gets the complete list, including the unchanged lines, and not just a patch.
   */
  onChange: (lines: PurchaseDraftLine[]) => void;
  onAddProduct: () => void;
  onEditGrade: (productId: string) => void;
  /**
   * Used only while the purchase is empty and editable.
   */
  onImportXml?: (() => void) | undefined;
}

/** Lists the items of a purchase. Variants of the same product are shown together, as a table. */
export function PurchaseItemsCard({
  lines,
  landed,
  editable,
  showReceived,
  onChange,
  onAddProduct,
  onEditGrade,
  onImportXml,
}: PurchaseItemsCardProps) {
  const isDesktop = useIsDesktop();
  // Key of the line shown in the sheet. Unlike an index, it still finds the line after others were
  // added, removed or moved.
  const [openKey, setOpenKey] = useState<string>();
  const [linking, setLinking] = useState<{ key: string; variantOnly: boolean }>();
  // Contains keys of groups, not of lines.
  const [expanded, setExpanded] = useState<readonly string[]>([]);

  // These functions stay the same across renders, so that a keystroke renders only the changed lines.
  const actions = useSteadyCallbacks<LineActions>({
    change: (key, changes) => onChange(changeLines(lines, [key], changes)),
    // Gives several lines the same cost. For each line whose cost really changes, changedLine also
    // removes the value from the invoice.
    changeCost: (keys, cents) => onChange(changeLines(lines, keys, { unitCostCents: cents })),
    remove: (keys) => onChange(lines.filter(({ key }) => !keys.includes(key))),
    open: setOpenKey,
    link: (key, variantOnly) => setLinking({ key, variantOnly }),
    editGrade: onEditGrade,
    toggle: (key) =>
      setExpanded(
        expanded.includes(key) ? expanded.filter((each) => each !== key) : [...expanded, key],
      ),
  });

  const groups = groupLinesByProduct(lines);
  // Every keystroke changes the final costs of all lines. They are updated after the field, to keep typing fast.
  const costs = useMemo(
    () => new Map(lines.map(({ key }, at) => [key, landed[at]])),
    [lines, landed],
  );
  // This map may lag behind the lines, which is why it goes by key. If the first of three lines is
  // removed, the other two still find their own costs. A new line has no cost until the map
  // catches up.
  const shownCosts = useDeferredValue(costs);
  const shared = { editable, showReceived, actions };
  // If no line is open, this is -1. Then openLine and its landed cost are both undefined, and the
  // sheet is closed.
  const openAt = lines.findIndex(({ key }) => key === openKey);
  const openLine = lines[openAt];
  // This is the very object from lines, so onLinked can find it by identity when it replaces the
  // line with the result of linkLine.
  const linked = lines.find(({ key }) => key === linking?.key);
  // While the purchase is empty, NoItems offers this button instead.
  const addProduct = editable && lines.length > 0 && (
    <Button
      variant="soft"
      size={isDesktop ? 'sm' : 'md'}
      block={!isDesktop}
      leftIcon={<Plus />}
      onClick={onAddProduct}
    >
      Adicionar produto
    </Button>
  );

  return (
    <Card className="@container">
      <CardHeader
        title="Itens"
        subtitle={subtitle(lines, groups)}
        action={isDesktop && addProduct}
      />
      {lines.length === 0 && (
        <NoItems onAddProduct={editable ? onAddProduct : undefined} onImportXml={onImportXml} />
      )}
      {isDesktop && groups.some(({ hasVariants }) => !hasVariants) && (
        <LineHeads first="Produto" editable={editable} className="pt-3.5" />
      )}
      <div className="mt-2">
        <RowBlocks as="ul" rows={groups} rowHeight={usualHeight(groups)}>
          {(group) => (
            <li key={group.key} className="border-t border-line">
              <GroupEntry
                group={group}
                landed={group.lines.map(({ line }) => shownCosts.get(line.key))}
                isExpanded={expanded.includes(group.key)}
                {...shared}
              />
            </li>
          )}
        </RowBlocks>
      </div>
      {!isDesktop && addProduct && <div className="border-t border-line p-4">{addProduct}</div>}
      <PurchaseLineSheet
        open={openLine !== undefined}
        onOpenChange={() => setOpenKey(undefined)}
        line={openLine}
        landed={landed[openAt]}
        editable={editable}
        onPatch={(changes) => openKey && actions.change(openKey, changes)}
        onRemove={() => {
          // In this function openKey keeps its value until the next render, so the line can still
          // be removed after this call.
          setOpenKey(undefined);
          if (openKey) actions.remove([openKey]);
        }}
        onLink={() => {
          // React applies both updates together, so the dialog replaces the sheet in one render.
          setOpenKey(undefined);
          if (openKey) actions.link(openKey, false);
        }}
      />
      <LinkToCatalogDialog
        open={linked !== undefined}
        onOpenChange={() => setLinking(undefined)}
        article={linked}
        productId={linked?.productId}
        variantId={linked?.variantId}
        startAtVariant={linking?.variantOnly}
        onLinked={(link) =>
          onChange(lines.flatMap((line) => (line === linked ? linkLine(line, link) : line)))
        }
      />
    </Card>
  );
}

function subtitle(lines: readonly PurchaseDraftLine[], groups: readonly DraftLineGroup[]): string {
  if (lines.length === 0) return 'Adicione os produtos e digite a grade de cada um.';
  const goods = goodsIn(lines);
  const products = countLabel(groups.length, 'produto', 'produtos');
  // If there are no goods to count, the subtitle names only the number of products.
  return goods.length > 0 ? `${goodsLabel(goods)} de ${products}` : products;
}

/** Estimates the average height of an entry in pixels, for entries that aren't rendered yet. */
function usualHeight(groups: readonly DraftLineGroup[]): number {
  const products = groups.filter(({ hasVariants }) => hasVariants).length;
  // One product with variants and three other entries give (220 + 3 * 65) / 4 = 103.75. Math.max
  // prevents a division by 0 in an empty purchase.
  return (products * 220 + (groups.length - products) * 65) / Math.max(1, groups.length);
}

interface NoItemsProps {
  onAddProduct: (() => void) | undefined;
  onImportXml: (() => void) | undefined;
}

/**
 * Without onAddProduct, as in a purchase that can't be edited, there are no buttons at all, not
 * even the one for the XML import.
 */
function NoItems({ onAddProduct, onImportXml }: NoItemsProps) {
  return (
    <EmptyState
      compact
      icon={<Plus />}
      title="Nenhum item ainda"
      description="Busque o produto e digite a grade de uma vez: quantas peças de cada cor e tamanho chegaram."
      actions={
        onAddProduct && (
          <>
            <Button variant="soft" leftIcon={<Plus />} onClick={onAddProduct}>
              Adicionar produto
            </Button>
            {onImportXml && (
              <Button variant="outline" leftIcon={<FileCode />} onClick={onImportXml}>
                Importar XML da NF-e
              </Button>
            )}
          </>
        )
      }
    />
  );
}

/**
 * Shows a product with variants as a block, and any other group as a single row made from its
 * first line.
 */
function GroupEntry({ group, landed, ...shared }: ComponentProps<typeof ProductBlock>) {
  // The hook has to run before the early return below, because React needs the same hooks in each
  // render.
  const Row = useIsDesktop() ? LineRow : LineButton;
  const [first] = group.lines;
  if (group.hasVariants) return <ProductBlock group={group} landed={landed} {...shared} />;
  const { editable, showReceived, actions } = shared;
  return (
    first && (
      <Row
        line={first.line}
        finalUnitCents={landed[0]?.landedUnitCostCents}
        editable={editable}
        showReceived={showReceived}
        actions={actions}
      />
    )
  );
}
