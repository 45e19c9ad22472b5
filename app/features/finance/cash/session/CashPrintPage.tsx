import { Button, PageLoader } from '@torvi/ui';
import { Link } from 'react-router';
import { errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import ArrowLeft from '~icons/ph/arrow-left';
import Printer from '~icons/ph/printer';
import { useCashSession } from '../../api/cash.ts';
import { usePrintOnce } from '../../shared/usePrintOnce.ts';
import { CashSummary } from './CashSummary.tsx';

/** Prints the summary of a cash session, with a line for the signature. */
export function CashPrintPage() {
  const session = useCashSession(useRecordId());
  usePrintOnce(session.data !== undefined, 400);

  if (!session.data) {
    if (session.isEnabled && !session.error) {
      return <PageLoader label="Preparando o resumo..." className="min-h-dvh" />;
    }
    return (
      <p className="grid min-h-dvh place-items-center p-4 text-center">
        {session.error ? errorMessage(session.error) : 'Caixa não encontrado.'}
      </p>
    );
  }
  return (
    <main className="min-h-dvh bg-surface-2 p-4 print:bg-[#fff] print:p-0">
      <WindowTitle>Resumo do caixa</WindowTitle>
      <div className="mx-auto mb-4 flex max-w-96 justify-between print:hidden">
        <Button asChild variant="outline">
          <Link to={paths.cashSession(session.data.id)}>
            <ArrowLeft aria-hidden="true" />
            Voltar
          </Link>
        </Button>
        <Button leftIcon={<Printer />} onClick={() => print()}>
          Imprimir
        </Button>
      </div>
      <CashSummary session={session.data} />
    </main>
  );
}
