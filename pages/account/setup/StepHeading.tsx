interface StepHeadingProps {
  eyebrow: string;
  title: string;
  text: string;
}

export const StepHeading = ({ eyebrow, title, text }: StepHeadingProps) => (
  <header className="account-setup-heading">
    <p>{eyebrow}</p>
    <h1 tabIndex={-1}>{title}</h1>
    <p>{text}</p>
  </header>
);
