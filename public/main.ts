import '../app/shell/main.tsx';
