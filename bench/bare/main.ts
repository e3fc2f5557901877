import { createApp } from 'vue'
import '../../src/style.css'
import BarePage from './BarePage.vue'

createApp(BarePage).mount('#app')
