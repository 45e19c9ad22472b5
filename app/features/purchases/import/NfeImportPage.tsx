/*
 * Switches one page between two steps: the upload while `result` is null, the review once an
 * invoice has been read. The result lives in component state, so discarding it or reloading the
 * page leads back to the upload.
 */
import type { NfeImportResult } from '@torvi/contracts';
import { scrollBehavior } from '@torvi/ui';
import { useState } from 'react';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { InvoiceReview } from './InvoiceReview.tsx';
import { InvoiceUpload } from './InvoiceUpload.tsx';

/** Imports the XML file of a supplier's invoice as a purchase. */
export function NfeImportPage() {
  return (
    <StockPageGuard title="Importar NF-e" perm="purchases.manage">
      <NfeImport />
    </StockPageGuard>
  );
}

function NfeImport() {
  const [result, setResult] = useState<NfeImportResult | null>(null);
  if (result) return <InvoiceReview result={result} onDiscarded={() => setResult(null)} />;

  function review(read: NfeImportResult) {
    setResult(read);
    // The review replaces the upload without a navigation, so the old scroll position could
    // otherwise remain.
    window.scrollTo({ top: 0, behavior: scrollBehavior() });
  }
  return <InvoiceUpload onRead={review} />;
}
