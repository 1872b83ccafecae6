export const SectionDivider = () => <hr className="border-base-border" />
