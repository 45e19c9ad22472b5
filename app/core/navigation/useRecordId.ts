import { useParams } from 'react-router';

const recordId = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** Returns the record id in the page's path. Undefined: the id isn't valid, and must not be sent to the server. */
export function useRecordId(): string | undefined {
  return asRecordId(useParams()['id']);
}

/** Returns a URL segment or query value if it is a valid record id. Undefined: it isn't. */
export function asRecordId(text: string | null | undefined): string | undefined {
  return text && recordId.test(text) ? text : undefined;
}
