interface StepHeadingProps {
  eyebrow: string;
  title: string;
  text: string;
}

export const StepHeading = ({ eyebrow, title, text }: StepHeadingProps) => (
  <header className="account-onboarding-heading">
    <p>{eyebrow}</p>
    <h2 tabIndex={-1}>{title}</h2>
    <p>{text}</p>
  </header>
);
