import { Button, freshSheet, ignoreReader, Sheet } from '@torvi/ui';
import { type MouseEvent, useState } from 'react';

interface MoneyQuestionProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  title: string | undefined;
  description: string | undefined;
  no: string;
  yes: string;
  onAnswer: (isYes: boolean) => void;
}

/**
 * For what only the seller knows. No answer has the focus: an Enter too many must not give it. Closed without one,
 * everything stays as it is.
 */
export const MoneyQuestion = freshSheet(function MoneyQuestion({
  no,
  yes,
  onAnswer,
  description,
  ...sheet
}: MoneyQuestionProps) {
  return (
    <Sheet
      role="alertdialog"
      size="sm"
      modalLocked
      footer={<Answers no={no} yes={yes} onAnswer={onAnswer} />}
      {...sheet}
    >
      <p className="text-ink-2">{description}</p>
    </Sheet>
  );
});

const doubleTapMs = 400;

function Answers({ no, yes, onAnswer }: Pick<MoneyQuestionProps, 'no' | 'yes' | 'onAnswer'>) {
  const [shownAt] = useState(() => performance.now());
  // They come up under the thumb that pressed the button before.
  const answer = (isYes: boolean) => (event: MouseEvent) => {
    if (event.timeStamp - shownAt > doubleTapMs) onAnswer(isYes);
  };
  return (
    <>
      <Button variant="outline" size="lg" block onKeyDown={ignoreReader} onClick={answer(false)}>
        {no}
      </Button>
      <Button size="lg" block onKeyDown={ignoreReader} onClick={answer(true)}>
        {yes}
      </Button>
    </>
  );
}
