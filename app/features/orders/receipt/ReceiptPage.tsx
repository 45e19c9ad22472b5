import { Button, EmptyState, PageLoader } from '@torvi/ui';
import { useNavigate, useParams } from 'react-router';
import { ApiError } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Receipt from '~icons/ph/receipt';
import { useReceipt } from '../api/receipt.ts';
import { ReceiptPreview } from './ReceiptPreview.tsx';

export function ReceiptPage() {
  const { id } = useParams();
  const receipt = useReceipt(id);
  const back = useBackTarget(id ? paths.order(id) : paths.orders);

  if (receipt.isPending) return <PageLoader label="Montando o recibo..." className="min-h-dvh" />;
  if (receipt.isLoadingError) {
    return <ReceiptFailure error={receipt.error} back={back} onRetry={receipt.refetch} />;
  }
  return <ReceiptPreview data={receipt.data} back={back} />;
}

interface ReceiptFailureProps {
  error: unknown;
  back: string | true;
  onRetry: () => unknown;
}

function ReceiptFailure({ error, back, onRetry }: ReceiptFailureProps) {
  const navigate = useNavigate();
  const { status, message } =
    error instanceof ApiError
      ? error
      : { status: 0, message: 'Verifique sua conexão e tente de novo.' };
  const mayWorkLater = status !== 404 && status !== 403;

  return (
    <main className="grid min-h-dvh place-items-center">
      <WindowTitle>Recibo</WindowTitle>
      <EmptyState
        isFailure
        icon={<Receipt />}
        title={status === 404 ? 'Recibo não encontrado' : 'Não foi possível abrir o recibo'}
        description={message}
        actions={
          <>
            <Button
              variant="outline"
              onClick={() => (typeof back === 'string' ? navigate(back) : navigate(-1))}
            >
              Voltar
            </Button>
            {mayWorkLater && (
              <Button leftIcon={<ArrowClockwise />} onClick={() => onRetry()}>
                Tentar de novo
              </Button>
            )}
          </>
        }
      />
    </main>
  );
}
