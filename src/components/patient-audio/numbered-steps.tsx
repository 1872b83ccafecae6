/** What to do, in this order. */
export const NumberedSteps = ({ steps }: { steps: string[] }) => (
  <ol className="grid list-decimal gap-1.5 ps-5 text-sm marker:font-semibold">
    {steps.map((step) => (
      <li key={step} className="ps-1">
        {step}
      </li>
    ))}
  </ol>
)
