const profileAddresses = {
  instagram: /^(https?:\/\/)?(www\.)?instagram\.com\//i,
  tiktok: /^(https?:\/\/)?(www\.)?tiktok\.com\/@?/i,
};

/** Returns the user name from a typed name or a pasted profile link: "@lojaflor" → "lojaflor". */
export const socialHandle = (text: string, network: keyof typeof profileAddresses) =>
  text
    .trim()
    .replace(profileAddresses[network], '')
    .replace(/^@/, '')
    .replace(/[/?#].*$/s, '');
