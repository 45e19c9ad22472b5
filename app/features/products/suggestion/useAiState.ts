import { useAiStatus } from '../api/assistant.ts';

export type AiState = 'ready' | 'unavailable';

/** Tells whether the AI is available. Until the server has answered, it counts as available. */
export function useAiState(enabled = true): AiState {
  const { data: status } = useAiStatus(enabled);
  return status?.available === false ? 'unavailable' : 'ready';
}
