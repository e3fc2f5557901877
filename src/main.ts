// First import: declares the order of the cascade layers.
import './style.css'
import { start } from './app/start/start'

void start()
