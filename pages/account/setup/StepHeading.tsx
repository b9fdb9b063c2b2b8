interface StepHeadingProps {
  eyebrow: string;
  title: string;
  text?: string | undefined;
}

export const StepHeading = ({ eyebrow, title, text }: StepHeadingProps) => (
  <header className="account-setup-heading">
    <p>{eyebrow}</p>
    <h1 tabIndex={-1}>{title}</h1>
    {text && <p>{text}</p>}
  </header>
);
