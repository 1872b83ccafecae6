const SIZES: [belowMebibytes: number, bucket: string][] = [
  [1, 'lt_1mb'],
  [10, '1_10mb'],
  [50, '10_50mb'],
  [200, '50_200mb'],
]

/** How large a file was, for analytics. */
export const fileSizeBucket = ({ size }: Blob) =>
  SIZES.find(([belowMebibytes]) => size < belowMebibytes * 1024 ** 2)?.[1] ?? '200mb_plus'
