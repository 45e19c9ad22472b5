import { ApiError, takeErrorMessage } from '#core/api/errors.ts';

interface GenerateNotice {
  tone: 'info' | 'warning';
  text: string;
}

/**
 * Returns the message for a failed AI analysis. If the user only has to wait or needs more sales, the message isn't
 * shown as a warning.
 */
export function generateNotice(error: Error | null): GenerateNotice | null {
  if (!error) return null;
  const text = takeErrorMessage(
    error,
    'Não foi possível gerar a análise agora. Tente de novo em instantes.',
  );
  const code = error instanceof ApiError && error.code;
  if (code === 'RATE_LIMITED') {
    return {
      tone: 'info',
      text: 'Você já pediu várias análises agora há pouco. Tente de novo em alguns minutos.',
    };
  }
  return { tone: code === 'UNPROCESSABLE' ? 'info' : 'warning', text };
}
