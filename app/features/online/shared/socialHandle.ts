const profileAddresses = {
  instagram: /^(https?:\/\/)?(www\.)?instagram\.com\//i,
  tiktok: /^(https?:\/\/)?(www\.)?tiktok\.com\/@?/i,
};

/** "@lojaflor" and a pasted link to the profile → "lojaflor". */
export const socialHandle = (text: string, network: keyof typeof profileAddresses) =>
  text
    .trim()
    .replace(profileAddresses[network], '')
    .replace(/^@/, '')
    .replace(/[/?#].*$/s, '');
