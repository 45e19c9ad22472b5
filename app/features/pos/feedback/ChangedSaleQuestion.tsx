import { freshSheet, Sheet } from '@torvi/ui';
import { CarefulAnswers } from './CarefulAnswers.tsx';

interface ChangedSaleQuestionProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  question: string | undefined;
  /** What becomes of the sale if it is the one that was booked. */
  otherwise: string;
  onAnswer: (isOther: boolean) => void;
}

/** No answer has the focus: an Enter too many must not give it. Closed without one, everything stays. */
export const ChangedSaleQuestion = freshSheet(function ChangedSaleQuestion({
  open,
  onOpenChange,
  question,
  otherwise,
  onAnswer,
}: ChangedSaleQuestionProps) {
  return (
    <Sheet
      role="alertdialog"
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      modalLocked
      title={question}
      description={otherwise}
      footer={<CarefulAnswers no="Não, é a mesma" yes="Sim, é outra" onAnswer={onAnswer} />}
    />
  );
});
