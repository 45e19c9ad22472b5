import { useParams } from 'react-router';

const recordId = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The id in the page's address. Nothing when it can't be one: such an address must not reach the server. */
export function useRecordId(): string | undefined {
  return asRecordId(useParams()['id']);
}

/** A text from an address as an id, also from behind the "?". Nothing when it can't be one. */
export function asRecordId(text: string | null | undefined): string | undefined {
  return text && recordId.test(text) ? text : undefined;
}
