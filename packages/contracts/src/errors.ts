/** Response body of every failed request. */
export interface ApiErrorEnvelope {
  error: {
    code: string;
    /** Portuguese text that the app shows to the user unchanged. */
    message: string;
    /** `fields` holds error messages by field path. Other properties identify the records that caused a conflict. */
    details?: ApiErrorDetails;
    requestId?: string;
  };
}

export interface ApiErrorDetails {
  fields?: Record<string, string>;
  [name: string]: unknown;
}
