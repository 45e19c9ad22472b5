/** Thrown when the user cancels the password confirmation. Callers show no message for this error. */
export class ReauthCanceled extends Error {
  override name = 'ReauthCanceled';

  constructor() {
    super('Confirmação de senha cancelada.');
  }
}
