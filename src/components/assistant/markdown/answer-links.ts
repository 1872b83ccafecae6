import { defaultUrlTransform } from 'react-markdown'

const ASSISTANT_FILES = 'sandbox:'

/** Leads to the assistant's own working files, which nobody else can reach. They come as file cards. */
export const isDroppedLink = (address: string) =>
  address.startsWith(ASSISTANT_FILES) || address.includes('/outputs/')

/** Scripts and other addresses that do something become empty. */
export const answerUrlTransform = (address: string) =>
  address.startsWith(ASSISTANT_FILES) ? address : defaultUrlTransform(address)
