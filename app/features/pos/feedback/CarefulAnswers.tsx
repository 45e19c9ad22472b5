import { Button, ignoreReader } from '@torvi/ui';
import { type MouseEvent, useState } from 'react';

const doubleTapMs = 400;

interface CarefulAnswersProps {
  no: string;
  yes: string;
  onAnswer: (isYes: boolean) => void;
}

/** For a question about money, which neither a barcode nor the second tap on the button before may answer. */
export function CarefulAnswers({ no, yes, onAnswer }: CarefulAnswersProps) {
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
