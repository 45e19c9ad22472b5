import type { DashboardSummary } from '@torvi/contracts';
import {
  Button,
  Card,
  IconButton,
  IlloAddressBook,
  IlloCashRegister,
  IlloCreditBook,
  IlloWallet,
  Notice,
  Sheet,
} from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import X from '~icons/ph/x-bold';
import { useGuideCard } from '../api/guideCards.ts';

const steps = [
  {
    title: 'Cadastre o cliente',
    text: 'Nome e WhatsApp já bastam. O fiado fica vinculado ao cadastro dele, com todo o histórico.',
    Picture: IlloAddressBook,
  },
  {
    title: 'Venda escolhendo “Fiado”',
    text: 'No caixa, selecione o cliente e a forma de pagamento Fiado. O valor entra na conta dele automaticamente.',
    Picture: IlloCashRegister,
  },
  {
    title: 'Receba e envie o extrato',
    text: 'Quando o cliente pagar, registre o recebimento. O extrato atualizado vai pelo WhatsApp com um toque.',
    Picture: IlloWallet,
  },
];

/** Explains selling on credit (fiado). Hidden once a customer owes the store something, or when dismissed. */
export function FiadoGuideCard({ summary }: { summary: DashboardSummary }) {
  const seesFiado = usePermission(['customers.fiado', 'finance.view'], 'any');
  const { isDismissed, dismiss } = useGuideCard('fiado');
  const [isOpen, setIsOpen] = useState(false);
  if (!seesFiado || isDismissed || summary.fiadoOutstandingCents > 0) return null;

  return (
    <Card className="relative flex items-center gap-4 p-4 sm:gap-5 sm:p-5">
      <IlloCreditBook className="w-24 shrink-0 sm:w-32" />
      <div className="min-w-0 grow text-label">
        <h2 className="pr-8 font-semibold text-title">Fiado sem caderneta</h2>
        <p className="mt-1 mb-3 text-pretty text-ink-2">
          Venda fiado no cadastro do cliente. O Torvi anota o saldo e manda o extrato pelo WhatsApp.
        </p>
        <Button variant="soft" size="sm" onClick={() => setIsOpen(true)}>
          Ver passo a passo
        </Button>
      </div>
      <IconButton
        size="sm"
        aria-label="Dispensar este cartão"
        className="absolute top-3 right-3"
        onClick={dismiss}
      >
        <X />
      </IconButton>
      <FiadoGuideSheet open={isOpen} onOpenChange={setIsOpen} />
    </Card>
  );
}

interface FiadoGuideSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

function FiadoGuideSheet({ open, onOpenChange }: FiadoGuideSheetProps) {
  const navigate = useNavigate();
  function goToCustomers() {
    onOpenChange(false);
    navigate(paths.customers);
  }
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="lg"
      title="Fiado em 3 passos"
      description="Controle quem deve, quanto e desde quando. Sem caderneta."
      footer={
        <>
          <Button variant="outline" onClick={() => onOpenChange(false)}>
            Entendi
          </Button>
          <Button className="grow" onClick={goToCustomers}>
            Cadastrar cliente
          </Button>
        </>
      }
    >
      <ol className="grid gap-5">
        {steps.map(({ title, text, Picture }, index) => (
          <li key={title} className="flex items-center gap-4">
            <Picture className="w-24 shrink-0 sm:w-32" />
            <div className="min-w-0 text-label">
              <h3 className="font-semibold text-body">
                {index + 1}. {title}
              </h3>
              <p className="text-pretty text-ink-2">{text}</p>
            </div>
          </li>
        ))}
      </ol>
      <Notice tone="info" title="Já tem dívidas na caderneta?" className="mt-5">
        Não faça uma venda: ela contaria no lucro de hoje. Abra o cliente, “Conta/Fiado”, e use
        “Lançar dívida” com o que ainda falta pagar.
      </Notice>
    </Sheet>
  );
}
