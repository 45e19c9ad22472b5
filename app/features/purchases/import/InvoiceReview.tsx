/*
 * Lets the user check an imported invoice line by line before going on to its purchase. Link
 * choices live only in the `links` state, keyed by purchase item id. On each render they are
 * combined with the invoice lines and purchase items into rows, from which the counts, colours and
 * dialog contents follow. Continuing saves the new links and then opens the purchase; discarding
 * deletes the draft after a confirmation. Neither unlinked lines nor a possible duplicate block
 * the way forward, they only change the texts and the emphasis of the buttons.
 */
import {
  countLabel,
  formatMoney,
  formatTaxId,
  joined,
  type NfeImportResult,
  type Purchase,
} from '@torvi/contracts';
import {
  Badge,
  BottomBar,
  BottomSpacer,
  Button,
  Card,
  lateSheet,
  toast,
  useConfirm,
} from '@torvi/ui';
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { formatDayKey, purchaseTitle } from '#core/stock/texts.ts';
import Warning from '~icons/ph/warning-circle-fill';
import { useChangePurchase, useDeletePurchase } from '../api/purchaseActions.ts';
import { InvoiceLineRow } from './InvoiceLineRow.tsx';
import {
  hasNewLinks,
  type LineLink,
  type LineState,
  lineState,
  linesToSave,
  linkedItem,
  linksOf,
} from './lineLinks.ts';

/**
 * The dynamic import keeps the dialog's module from being loaded together with this page.
 */
const LinkToCatalogDialog = lateSheet(
  async () => (await import('../grade/LinkToCatalogDialog.tsx')).LinkToCatalogDialog,
);

interface InvoiceReviewProps {
  result: NfeImportResult;
  /**
   * Called once the draft has really been deleted, not when the user merely asks for it.
   */
  onDiscarded: () => void;
}

/**
 * Shows an imported invoice, so that the user can check which product each line is linked to. The purchase is already
 * saved as a draft.
 */
export function InvoiceReview({ result, onDiscarded }: InvoiceReviewProps) {
  const { purchase, lines, doubles } = result;
  // The initial links are computed on the first render only. A different `result` passed later
  // wouldn't reset them, so another invoice needs a newly mounted component.
  const [links, setLinks] = useState(() => linksOf(result));
  // Line whose link is being chosen, and the step where the dialog starts. Undefined means that
  // the dialog is closed. Only the id is stored, so the dialog reads the current link from `rows`.
  const [choice, setChoice] = useState<{ itemId: string; from: 'product' | 'variant' }>();
  const save = useChangePurchase();
  const discard = useDeletePurchase();
  // Saving and deleting concern the same draft, so either one makes the lists inert and disables
  // both buttons until it ends.
  const isBusy = save.isPending || discard.isPending;
  const navigate = useNavigate();
  const confirm = useConfirm();

  const items = new Map(purchase.items.map((item) => [item.id, item]));
  // Joins the three sources by item id. A line without a link or without a purchase item gets no
  // row, and so isn't counted in the badges either.
  const rows = lines.flatMap((line) => {
    const link = links[line.itemId];
    const bought = items.get(line.itemId);
    if (!link || !bought) return [];
    // The link is applied to a copy for display, and the state is derived from the result. Nothing
    // derived is stored, so a changed link updates amounts, colour and counts together.
    const item = linkedItem(bought, link);
    return [{ line, link, item, state: lineState(link, item) }];
  });
  const countOf = (state: LineState) => rows.filter((row) => row.state === state).length;
  const pending = countOf('pending');
  const later = countOf('later');
  // Replaces the whole link of an item. The answer about single pieces keeps the rest by spreading
  // the old link. Choosing a product or postponing the line passes a new object instead, so an
  // earlier `isOnePiece` doesn't carry over to another product. The updater function builds on the
  // latest state, so successive changes don't overwrite each other.
  const change = (itemId: string, link: LineLink) =>
    setLinks((current) => ({ ...current, [itemId]: link }));

  // Points to the list of notices inside `InvoiceCard`, so that the button in the bottom bar can
  // scroll to it. That button appears only with duplicates, and then the list is rendered.
  const notices = useRef<HTMLUListElement>(null);
  const hasDoubles = doubles.length > 0;

  // With no choice the id is undefined and matches no row, which closes the dialog.
  const chosen = rows.find(({ line }) => line.itemId === choice?.itemId);

  // Replaces the history entry, so going back from the purchase doesn't lead to this review again.
  const open = () => navigate(paths.purchase(purchase.id), { replace: true });
  function goOn() {
    // Without new links there is nothing to save, so the purchase opens without a request.
    if (!hasNewLinks(links)) return open();
    // Sends only the lines. Everything else stays as imported.
    const prepare = (fresh: Purchase) => ({ items: linesToSave(fresh, links) });
    // Opens the purchase only on success. After an error the page stays, with the chosen links
    // still in state for another try. `prepare` applies the links to the purchase it is handed,
    // not to the one from the import result.
    save.mutate({ id: purchase.id, prepare }, { onSuccess: open });
  }

  async function askToDiscard() {
    const isSure = await confirm({
      title: 'Descartar a importação?',
      description: 'O rascunho criado com esta nota é excluído. Você pode importar de novo depois.',
      confirmLabel: 'Descartar',
      tone: 'danger',
    });
    // Cancelling leaves both the draft and the chosen links untouched.
    if (!isSure) return;
    discard.mutate(purchase.id, {
      onSuccess() {
        toast.success('Importação descartada');
        onDiscarded();
      },
    });
  }

  // The invoice card comes first in the markup, so on narrow screens its warnings appear above the
  // lines. On large screens the grid classes move the lines to the first column and the card to
  // the side. In the bottom bar, a duplicate takes precedence over the message about unlinked
  // lines.
  return (
    <PageScaffold
      title="Conferir a nota"
      subtitle={purchase.invoiceNumber && `NF ${purchase.invoiceNumber}`}
      back={useBackTarget(paths.purchases)}
      width="lg"
    >
      <div
        inert={isBusy}
        className="grid grid-cols-1 items-start gap-4 lg:grid-cols-[minmax(0,1fr)_20rem] lg:gap-5"
      >
        <InvoiceCard result={result} notices={notices} />
        <section aria-labelledby="invoice-lines" className="lg:col-start-1 lg:row-start-1">
          <Card className="overflow-clip">
            <div className="flex flex-wrap items-center gap-x-2 gap-y-1.5 px-4 py-3.5 sm:px-5">
              <h2 id="invoice-lines" className="mr-auto font-semibold text-title">
                {countLabel(lines.length, 'item na nota', 'itens na nota')}
              </h2>
              <Badge tone="success">
                {countLabel(countOf('linked'), 'vinculado', 'vinculados')}
              </Badge>
              {pending > 0 && <Badge tone="warning">{`${pending} para conferir`}</Badge>}
              {later > 0 && <Badge>{`${later} para cadastrar depois`}</Badge>}
            </div>
            <RowBlocks as="ul" rows={rows} rowHeight={140}>
              {({ line, link, item }) => (
                <InvoiceLineRow
                  key={line.itemId}
                  line={line}
                  link={link}
                  item={item}
                  onChoose={(from) => setChoice({ itemId: line.itemId, from })}
                  onOnePiece={(isOnePiece) => change(line.itemId, { ...link, isOnePiece })}
                  onLater={() => change(line.itemId, { goods: null, changed: true, later: true })}
                />
              )}
            </RowBlocks>
          </Card>
        </section>
      </div>
      <LinkToCatalogDialog
        open={chosen !== undefined}
        onOpenChange={(isOpen) => !isOpen && setChoice(undefined)}
        article={chosen?.line}
        productId={chosen?.link.goods?.productId}
        variantId={chosen?.link.goods?.variantId}
        startAtVariant={choice?.from === 'variant'}
        onLinked={(goods) =>
          chosen && change(chosen.line.itemId, { goods, changed: true, later: false })
        }
      />
      <BottomSpacer size="lg" />
      <BottomBar className="[&>div]:flex-wrap">
        <p
          role="status"
          className="grow text-ink-2 text-label max-lg:order-first max-lg:basis-full"
        >
          {hasDoubles ? (
            <>
              <Button
                variant="link"
                className="text-warning underline"
                onClick={() => notices.current?.scrollIntoView({ block: 'center' })}
              >
                Veja o aviso
              </Button>{' '}
              antes de continuar ou descartar.
            </>
          ) : pending + later > 0 ? (
            'Dá para continuar e conferir o resto na compra.'
          ) : (
            'Tudo vinculado.'
          )}
        </p>
        <Button
          variant={hasDoubles ? 'outline' : 'danger-ghost'}
          size="lg"
          loading={discard.isPending}
          disabled={isBusy}
          onClick={askToDiscard}
          className="max-lg:px-3 lg:order-first"
        >
          Descartar
        </Button>
        <Button
          // If the invoice may be a duplicate, neither this button nor "Descartar" is highlighted.
          variant={hasDoubles ? 'outline' : 'primary'}
          size="lg"
          loading={save.isPending}
          disabled={isBusy}
          onClick={goOn}
          className="max-lg:grow max-lg:px-3"
        >
          Continuar para a compra
        </Button>
      </BottomBar>
    </PageScaffold>
  );
}

interface InvoiceCardProps {
  result: NfeImportResult;
  /**
   * Attached to the list of notices, so it stays null if the invoice has neither duplicates nor
   * warnings.
   */
  notices: Ref<HTMLUListElement>;
}

/**
 * Summarises the invoice: total, supplier, number, issue date and notices. Duplicates are listed
 * before the other warnings, and each links to the purchase it may repeat. Warnings use their text
 * as React key, so the texts must differ from one another.
 */
function InvoiceCard({ result, notices }: InvoiceCardProps) {
  const { purchase, supplier, supplierSuggestion, warnings, doubles } = result;
  // A supplier that was just created is tested first. For an existing one, a match by name gets
  // its own text, because the tax id was added to that supplier's record and the user should know
  // about this change.
  const supplierText = supplier.created
    ? 'Fornecedor novo, cadastrado agora com os dados da nota.'
    : supplier.matched
      ? supplier.byName
        ? 'Encontramos este fornecedor pelo nome e colocamos o CNPJ desta nota no cadastro dele.'
        : 'Fornecedor já cadastrado, achado pelo CNPJ.'
      : 'Fornecedor não cadastrado. Escolha na compra.';
  return (
    <Card className="overflow-clip lg:sticky lg:top-20">
      <div data-theme="dark" className="bg-dark px-5 py-4 text-ink">
        <p className="text-ink-2 text-label">Total</p>
        <p className="font-figures font-semibold text-figure-xl tabular-nums wrap-anywhere">
          {formatMoney(purchase.totalCents)}
        </p>
      </div>
      <div className="grid gap-3 px-5 py-4">
        <div>
          <h2 className="font-semibold text-title wrap-anywhere">
            {supplier.name ?? supplierSuggestion?.name ?? 'Fornecedor'}
          </h2>
          <p className="text-caption text-ink-2">
            {joined(' · ', [formatTaxId(supplier.document), supplierText])}
          </p>
        </div>
        <dl className="grid grid-cols-2 gap-3 text-label">
          <div>
            <dt className="text-caption text-ink-3">Nota</dt>
            <dd className="wrap-anywhere">{purchase.invoiceNumber ?? '–'}</dd>
          </div>
          <div>
            <dt className="text-caption text-ink-3">Emissão</dt>
            <dd>{formatDayKey(purchase.issueDate) || '–'}</dd>
          </div>
        </dl>
        {doubles.length + warnings.length > 0 && (
          <ul ref={notices} className="grid gap-2 border-line border-t pt-3 text-label">
            {doubles.map(({ purchaseId, purchaseNumber, text }) => (
              <WarningItem key={purchaseId}>
                {text}
                {/* Opens in a new tab, because the links chosen on this page aren't saved yet. */}
                <Button asChild variant="outline" size="sm" className="mt-2 flex w-fit">
                  <Link to={paths.purchase(purchaseId)} target="_blank">
                    Abrir a {purchaseTitle(purchaseNumber).toLowerCase()}
                  </Link>
                </Button>
              </WarningItem>
            ))}
            {warnings.map((warning) => (
              <WarningItem key={warning}>{warning}</WarningItem>
            ))}
          </ul>
        )}
      </div>
    </Card>
  );
}

/**
 * The content sits in a `div`, since a notice can hold a button besides its text. `min-w-0` lets
 * it shrink beside the icon, which keeps its size.
 */
function WarningItem({ children }: { children: ReactNode }) {
  return (
    <li className="flex gap-2">
      <Warning aria-hidden="true" className="size-5 shrink-0 text-warning" />
      <div className="min-w-0">{children}</div>
    </li>
  );
}
