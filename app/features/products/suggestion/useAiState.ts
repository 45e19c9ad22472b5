import { useAiStatus } from '../api/assistant.ts';

export type AiState = 'ready' | 'unavailable';

/** The assistant counts as ready until the server says that it is not. */
export function useAiState(enabled = true): AiState {
  const { data: status } = useAiStatus(enabled);
  return status?.available === false ? 'unavailable' : 'ready';
}
