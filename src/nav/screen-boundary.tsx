import { Component, type ReactNode } from "react";
import { errorAttributes, telemetry } from "../adapters";
import { BrokenScreen } from "./broken-screen";

interface ScreenBoundaryProps {
  route: string;
  children: ReactNode;
}

/** Replaces only the screen that failed to render, not the application around it. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown) {
    telemetry().recordError("screen.broken", { "screen.name": this.props.route, ...errorAttributes(error) });
  }

  override render() {
    if (!this.state.isBroken) return this.props.children;
    return <BrokenScreen onRetry={() => this.setState({ isBroken: false })} />;
  }
}
