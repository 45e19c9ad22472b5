import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';

/** Runs one submission at a time and keeps the text of its failure. */
export function useSubmission() {
  const [isRunning, setRunning] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function run(submit: () => Promise<void>) {
    setError(null);
    setRunning(true);
    try {
      await submit();
    } catch (failure) {
      setError(errorMessage(failure));
    } finally {
      setRunning(false);
    }
  }

  return { run, isRunning, error, clearError: () => setError(null) };
}
